import { openApplication } from 'expo-intent-launcher';
import { getClients } from 'expo-mail-composer';
import { Linking } from 'react-native';
import type { MailAppsModule } from './mailApps.types';

// iOS names its mail apps by address, Android by package.
export const getMailApps: MailAppsModule['getMailApps'] = () =>
  getClients().map(({ label, url, packageName }) => ({
    label,
    open: async () => {
      if (packageName) openApplication(packageName);
      else await Linking.openURL(url ?? 'mailto:');
    },
  }));
