import { Environment } from '@/constants/environment';
import type { MailAppsModule } from './mailApps.types';

/** A browser knows of no mail apps. The local service keeps its mails on the start page, beside the app. */
export const getMailApps: MailAppsModule['getMailApps'] = () =>
  new Environment().isLocal
    ? [{ label: '本機信箱', open: async () => void window.open(new URL('../', window.location.href)) }]
    : [];
