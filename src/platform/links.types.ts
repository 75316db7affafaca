export type LinksModule = {
  /** Opens an address outside the app; rejects when nothing on the device can. */
  openAddress(address: string): Promise<void>;
  /** The app's page of the system settings; rejects when it cannot be opened. */
  openAppSettings(): Promise<void>;
  /** The link that started the app, or null. It is told once: a reload or an update is no new tap. */
  getInitialLink(): Promise<string | null>;
  /** Links that arrive while the app runs. Returns the end of the subscription. */
  onLink(listener: (link: string) => void): () => void;
};
