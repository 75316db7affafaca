import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { run } from './run.mjs';

const NEEDED = [
  'app.config.ts',
  'package.json',
  'tsconfig.json',
  'firebase.json',
  'index.ts',
  'assets',
  'config',
  'src/constants',
];
/** What the generated projects must hold: a plugin that quietly stops doing its part shows here. */
const EXPECTED = {
  'android/app/src/main/AndroidManifest.xml': [
    'android:scheme="vovodez"',
    'ACCESS_FINE_LOCATION',
    'com.google.android.geo.API_KEY',
    'SYSTEM_ALERT_WINDOW" tools:node="remove"',
    'READ_EXTERNAL_STORAGE" android:maxSdkVersion="28"',
    'WRITE_EXTERNAL_STORAGE" android:maxSdkVersion="28"',
  ],
  // Links and notifications that open the app after the system has ended it.
  'android/app/src/main/java/com/example/rider/MainActivity.kt': [
    'FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY',
    'setIntent(intent)\n    super.onNewIntent(intent)',
  ],
  'android/app/src/main/res/values/styles.xml': ['Theme.AppCompat.Light', 'android:windowLightStatusBar'],
  'ios/rider/Info.plist': ['<string>vovodez</string>', 'NSLocationWhenInUseUsageDescription'],
  'ios/Podfile': ['react-native-maps/Google'],
};

/** Both phone projects can be generated from the configuration. They are made in a folder of their own and dropped. */
export async function checkNativeProjects() {
  const folder = mkdtempSync(join(tmpdir(), 'rider-native-'));
  try {
    for (const path of NEEDED) if (existsSync(path)) cpSync(path, join(folder, path), { recursive: true });
    symlinkSync(resolve('node_modules'), join(folder, 'node_modules'));
    const expo = resolve('node_modules/.bin/expo');
    const env = { CI: '1', EXPO_NO_TELEMETRY: '1' };
    const { code, output } = await run(expo, ['prebuild', '--no-install'], { quiet: true, cwd: folder, env });
    if (code !== 0) throw new Error(output);
    for (const [file, texts] of Object.entries(EXPECTED)) {
      const content = readFileSync(join(folder, file), 'utf8');
      const missing = texts.filter((text) => !content.includes(text));
      if (missing.length) throw new Error(`${file} lacks ${missing.join(', ')}`);
    }
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
