import { relative, resolve } from 'node:path';
import type { ConfigContext, ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAndroidStyles, withMainActivity } from 'expo/config-plugins';
import settingTexts from './src/constants/settings.json';

/**
 * Build settings → the app's configuration. What the build's environment (or `.env`) does not set is taken from
 * here: the local service that serves the browser build, its addresses relative to the page.
 */
const LOCAL_SERVICE = {
  ENV: 'local',
  NEST_API_HOST: '../api',
  NEST_WS_HOST: '../ws',
  CACHE_NEST_API_HOST: '../cache',
  WEB_HOST: '../web',
  ZENDESK_API_HOST: '../desk',
  HELP_WEB_HOST: '../desk',
  JOB_AUTH_API_HOST: '../jobs-auth',
  JOB_API_HOST: '../jobs',
};

const fromBuild = Object.fromEntries(
  Object.keys(settingTexts).flatMap((key) => (process.env[key] ? [[key, process.env[key]]] : [])),
);

const BRAND_GREEN = '#69D7A5';
const FONT_FOLDER = 'node_modules/@expo-google-fonts/noto-sans-tc';
const FONT_FACES = { 400: '400Regular', 500: '500Medium', 700: '700Bold', 900: '900Black' };
const fonts = Object.entries(FONT_FACES).map(([weight, face]) => ({
  path: `${FONT_FOLDER}/${face}/NotoSansTC_${face}.ttf`,
  weight: Number(weight),
}));

/**
 * The app has light pages only, as iPhones are told by themselves. Android's theme would follow the rider's dark mode in
 * text fields and dialogs, and draw the status bar's signs in white on white at all times.
 */
const withLightTheme = (config: ExpoConfig) =>
  withAndroidStyles(config, (build) => {
    const parent = AndroidConfig.Styles.getAppThemeGroup();
    const light = { parent, add: true, name: 'android:windowLightStatusBar', value: 'true' };
    build.modResults = AndroidConfig.Styles.assignStylesValue(build.modResults, light);
    for (const { $ } of build.modResults.resources.style ?? []) {
      if ($.name === parent.name) $.parent = 'Theme.AppCompat.Light.NoActionBar';
    }
    return build;
  });

const BEFORE_START = 'super.onCreate(null)';

/** Links and notifications come as an intent, and `getIntent` is where the app and its libraries look for the last one. */
const INTENTS = {
  atStart: `if (savedInstanceState != null || (intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0) {
      // The rider comes back by the list of recent apps. What once opened the app has been followed.
      setIntent(android.content.Intent(android.content.Intent.ACTION_MAIN))
    }
    ${BEFORE_START}`,
  whenOpen: `
  override fun onNewIntent(intent: android.content.Intent) {
    // When the system has ended the app in the background, this comes before any script that could hear of it.
    setIntent(intent)
    super.onNewIntent(intent)
  }
}
`,
};

const withLatestIntent = (config: ExpoConfig) =>
  withMainActivity(config, (build) => {
    const { contents } = build.modResults;
    if (contents.includes(INTENTS.whenOpen)) return build;
    if (!contents.includes(BEFORE_START)) throw new Error('MainActivity has changed: it no longer tells of its start.');
    const started = contents.replace(BEFORE_START, INTENTS.atStart);
    build.modResults.contents = started.replace(/}\s*$/, INTENTS.whenOpen);
    return build;
  });

const SHARED_STORAGE = ['android.permission.READ_EXTERNAL_STORAGE', 'android.permission.WRITE_EXTERNAL_STORAGE'];
const ANDROID_9 = '28';

/** Up to Android 9 web pages need it for downloads. */
const withOldSharedStorage = (config: ExpoConfig) =>
  withAndroidManifest(config, (build) => {
    for (const { $ } of build.modResults.manifest['uses-permission'] ?? []) {
      if (SHARED_STORAGE.includes($['android:name'])) Object.assign($, { 'android:maxSdkVersion': ANDROID_9 });
    }
    return build;
  });

const config: ExpoConfig = {
  name: 'rider',
  slug: 'rider',
  scheme: 'vovodez',
  version: '1.0.0',
  runtimeVersion: { policy: 'appVersion' },
  orientation: 'portrait',
  platforms: ['ios', 'android', 'web'],
  icon: './assets/icon.png',
  extra: { settings: { ...LOCAL_SERVICE, ...fromBuild } },
  web: { bundler: 'metro', output: 'single', lang: 'zh-TW' },
  ios: {
    bundleIdentifier: process.env.IOS_BUNDLE_ID ?? 'com.example.rider',
    googleServicesFile: process.env.IOS_GOOGLE_SERVICES_FILE ?? './config/GoogleService-Info.plist',
    usesAppleSignIn: true,
    entitlements: { 'aps-environment': 'production' },
    infoPlist: { CFBundleAllowMixedLocalizations: true, CFBundleDevelopmentRegion: 'zh_TW' },
  },
  android: {
    package: process.env.ANDROID_PACKAGE ?? 'com.example.rider',
    googleServicesFile: process.env.ANDROID_GOOGLE_SERVICES_FILE ?? './config/google-services.json',
    backgroundColor: '#FFFFFF',
    // Notices about a booking would come after its end otherwise.
    permissions: ['android.permission.SCHEDULE_EXACT_ALARM'],
    // Drawing over other apps: Expo's template asks for it.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    adaptiveIcon: { foregroundImage: './assets/icon-foreground.png', backgroundColor: BRAND_GREEN },
  },
  updates: process.env.UPDATE_URL
    ? {
        url: process.env.UPDATE_URL,
        checkAutomatically: 'NEVER',
        fallbackToCacheTimeout: 0,
        // The app names its platform's channel here; it can only replace headers that the build has.
        requestHeaders: { 'expo-channel-name': 'main' },
        // Only bundles signed for this certificate run. The build tools look for it below the project.
        codeSigningCertificate: relative(
          __dirname,
          resolve(__dirname, process.env.UPDATE_CERTIFICATE ?? 'config/update-certificate.pem'),
        ),
        codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
      }
    : { enabled: false },
  plugins: [
    [
      'react-native-maps',
      {
        // Without any key an iPhone's build would leave Google's map out, and the app would end where it shows one.
        iosGoogleMapsApiKey: process.env.IOS_GOOGLE_MAPS_KEY ?? 'none',
        androidGoogleMapsApiKey: process.env.ANDROID_GOOGLE_MAPS_KEY ?? 'none',
      },
    ],
    ['expo-location', { locationWhenInUsePermission: '用來顯示您附近的車輛與站點，並在借還車時確認位置。' }],
    [
      'expo-camera',
      {
        cameraPermission: '用來掃描車輛上的 QR Code，並拍攝還車照片。',
        // The app itself records no sound, but a rider can film what he attaches in the help pages: without a reason the
        // system would end the app there.
        microphonePermission: '用來錄下問題回報附件影片的聲音。',
        recordAudioAndroid: false,
      },
    ],
    ['expo-notifications', { icon: './assets/notification.png', color: '#00513F' }],
    ['@react-native-firebase/app', { ios: { disableSPM: true } }],
    '@react-native-firebase/messaging',
    // Firebase's default, dynamic frameworks, clashes with static libraries of other kits.
    ['expo-build-properties', { ios: { useFrameworks: 'static', forceStaticLinking: ['RNFBApp', 'RNFBMessaging'] } }],
    [
      'expo-font',
      {
        ios: { fonts: fonts.map(({ path }) => path) },
        android: {
          fonts: [
            { fontFamily: 'Noto Sans TC', fontDefinitions: fonts },
            // Faces that some texts name by their own names; iOS knows them by these anyway.
            { fontFamily: 'NotoSansTC-Medium', fontDefinitions: [fonts[1]] },
            { fontFamily: 'NotoSansTC-Bold', fontDefinitions: [fonts[2]] },
          ],
        },
      },
    ],
    'expo-apple-authentication',
    [
      '@react-native-google-signin/google-signin',
      { iosUrlScheme: process.env.GOOGLE_IOS_URL_SCHEME ?? 'com.googleusercontent.apps.example' },
    ],
    ['@sentry/react-native/expo', { organization: process.env.SENTRY_ORG, project: process.env.SENTRY_PROJECT }],
    'expo-secure-store',
    'expo-mail-composer',
    'expo-updates',
    'expo-video',
    ['expo-splash-screen', { image: './assets/splash.png', imageWidth: 200, backgroundColor: BRAND_GREEN }],
  ],
};

export default (_: ConfigContext) => withOldSharedStorage(withLatestIntent(withLightTheme(config)));
