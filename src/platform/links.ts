import { Linking } from 'react-native';
import type { LinksModule } from './links.types';
import { riderPhone } from './riderPhone';

export const openAddress: LinksModule['openAddress'] = async (address) => {
  await Linking.openURL(address);
};

export const openAppSettings: LinksModule['openAppSettings'] = () => Linking.openSettings();

export const getInitialLink: LinksModule['getInitialLink'] = async () => {
  const link = await Linking.getInitialURL();
  // The system names it each time the scripts start, so after an update too.
  return link && (await riderPhone().claimLaunch()) ? link : null;
};

export const onLink: LinksModule['onLink'] = (listener) => {
  const subscription = Linking.addEventListener('url', ({ url }) => {
    // From now on Android names this one at each start of the scripts.
    riderPhone().claimLaunch().catch(console.warn);
    listener(url);
  });
  return () => subscription.remove();
};
