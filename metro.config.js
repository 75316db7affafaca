const { getSentryExpoConfig } = require('@sentry/react-native/metro');

const config = getSentryExpoConfig(__dirname, { includeWebReplay: false });
// The browser's reader of QR codes.
config.resolver.assetExts.push('wasm');
// A module runs when it is first used, not when another one names it: most of them have time until the first page stands.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

module.exports = config;
