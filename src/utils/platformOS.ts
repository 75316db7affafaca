import { Platform } from 'react-native';

/** Which phone platform the app runs on. In the browser it is neither. */
export class PlatformOS {
  readonly platformOS: string = Platform.OS;

  static types() {
    return { IOS: 'ios', ANDROID: 'android' } as const;
  }

  get value() {
    return this.platformOS;
  }

  get isIos() {
    return this.value === PlatformOS.types().IOS;
  }

  get isAndroid() {
    return this.value === PlatformOS.types().ANDROID;
  }
}
