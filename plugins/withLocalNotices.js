const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const { ensureToolsAvailable, getMainApplicationOrThrow } = AndroidConfig.Manifest;
const PUSHES = 'expo.modules.notifications.service.ExpoFirebaseMessagingService';

/**
 * The app's own notices ring to the minute. Pushes are another library's: that of the notices would
 * show them a second time.
 */
module.exports = (config) =>
  withAndroidManifest(
    AndroidConfig.Permissions.withPermissions(config, ['android.permission.SCHEDULE_EXACT_ALARM']),
    (mod) => {
      mod.modResults = ensureToolsAvailable(mod.modResults);
      const app = getMainApplicationOrThrow(mod.modResults);
      app.service = [
        ...(app.service ?? []).filter(({ $ }) => $['android:name'] !== PUSHES),
        { $: { 'android:name': PUSHES, 'tools:node': 'remove' } },
      ];
      return mod;
    },
  );
