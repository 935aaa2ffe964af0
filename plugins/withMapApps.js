const { withAndroidManifest } = require('expo/config-plugins');

const SCHEMES = ['google.navigation', 'amapuri', 'baidumap', 'geo'];

/** Android tells an app only of those others that it says it looks for. */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = mod.modResults;
    manifest.queries ??= [];
    manifest.queries.push({
      intent: SCHEMES.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    });
    return mod;
  });
