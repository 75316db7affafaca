import { WebView } from 'react-native-webview';
import type { WebPageProps } from './webPage.types';

export const WebPage = (props: WebPageProps) => <WebView {...props} />;
