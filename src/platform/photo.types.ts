export type PhotoModule = {
  /** The address of a smaller copy, good enough to read a number plate on. */
  compressPhoto(address: string): Promise<string>;
  /** Puts a picture into a form that is uploaded. */
  appendPhoto(form: FormData, field: string, photo: { name: string; address: string }): Promise<void>;
};
