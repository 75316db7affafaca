export type PhotoModule = {
  /** The address of a smaller copy, good enough to read a number plate on. */
  compressPhoto(address: string): Promise<string>;
  /** Puts a picture into a form that is uploaded. */
  appendPhoto(form: FormData, field: string, photo: { name: string; address: string }): Promise<void>;
  /** Deletes photos that the app has taken or copied. What is gone already is no matter. */
  deletePhotos(addresses: (string | undefined)[]): void;
  /** Deletes the picture in a form that has arrived. */
  deletePhotoOf(form: FormData): void;
  /** Deletes every photo that the app has taken or copied. */
  deleteAllPhotos(): void;
};
