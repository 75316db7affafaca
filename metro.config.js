const { getSentryExpoConfig } = require('@sentry/react-native/metro');

const config = getSentryExpoConfig(__dirname, { includeWebReplay: false });
// The browser's reader of QR codes.
config.resolver.assetExts.push('wasm');

module.exports = config;
