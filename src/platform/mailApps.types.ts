export type MailApp = { label: string; open(): Promise<void> };

export type MailAppsModule = {
  /** Where the rider may read mail on this device. */
  getMailApps(): MailApp[];
};
