import { Linking } from 'react-native';
import type { LinksModule } from './links.types';

export const openAddress: LinksModule['openAddress'] = async (address) => {
  await Linking.openURL(address);
};

export const openAppSettings: LinksModule['openAppSettings'] = () => Linking.openSettings();

export const getInitialLink: LinksModule['getInitialLink'] = () => Linking.getInitialURL();

export const onLink: LinksModule['onLink'] = (listener) => {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
};
