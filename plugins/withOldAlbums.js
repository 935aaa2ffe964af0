const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const WRITE = 'android.permission.WRITE_EXTERNAL_STORAGE';

/**
 * Up to Android 10 pictures and films reach the phone's album only with this permission, which also
 * lets the album be found. "replace" keeps the libraries from asking for it on newer phones.
 */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = (mod.modResults = AndroidConfig.Manifest.ensureToolsAvailable(
      mod.modResults,
    ));
    manifest['uses-permission'] = [
      ...(manifest['uses-permission'] ?? []).filter(({ $ }) => $['android:name'] !== WRITE),
      { $: { 'android:name': WRITE, 'android:maxSdkVersion': '29', 'tools:node': 'replace' } },
    ];
    return mod;
  });
