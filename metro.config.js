const { getConfig } = require('expo/config');
const { getDefaultConfig } = require('expo/metro-config');

// On the phone Expo's own `fetch` takes an answer that breaks off for a whole one, and gives failures
// of the network names that nobody else does. React Native's stays in its place.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const config = getDefaultConfig(__dirname);

// The app's settings are written into the bundle, and Metro's cache doesn't notice when they change.
const { exp } = getConfig(__dirname, { skipSDKVersionRequirement: true });
config.cacheVersion = `${config.cacheVersion}${JSON.stringify(exp)}react-native-fetch`;

module.exports = config;
