export type DeviceModule = {
  /** Stays the same for this app on this device; an account is bound to it. */
  getDeviceId(): Promise<string>;
  /** The name that the owner gave the device, or its model. */
  getDeviceName(): Promise<string>;
};
