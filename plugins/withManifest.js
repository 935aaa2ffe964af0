const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const { ensureToolsAvailable, getMainApplicationOrThrow } = AndroidConfig.Manifest;

const PUSHES = 'expo.modules.notifications.service.ExpoFirebaseMessagingService';

/** In place of whatever another plugin has written under this name. */
const set = (list = [], entry) => [
  ...list.filter(({ $ }) => $['android:name'] !== entry['android:name']),
  { $: entry },
];

/** What the libraries write into the manifest, and no setting takes back. */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = (mod.modResults = ensureToolsAvailable(mod.modResults));
    const app = getMainApplicationOrThrow(mod.modResults);
    // Up to Android 10 pictures and films reach the phone's album only with this permission, which also
    // lets the album be found. The libraries would ask for it on newer phones too.
    manifest['uses-permission'] = set(manifest['uses-permission'], {
      'android:name': 'android.permission.WRITE_EXTERNAL_STORAGE',
      'android:maxSdkVersion': '29',
      'tools:node': 'replace',
    });
    // Pushes are another library's: that of the app's own notices would show them a second time.
    // It may get another name one day, and would then be left in unseen: this stops.
    require.resolve(`expo-notifications/android/src/main/java/${PUSHES.replaceAll('.', '/')}.kt`);
    app.service = set(app.service, { 'android:name': PUSHES, 'tools:node': 'remove' });
    return mod;
  });
