const { withAndroidManifest } = require('expo/config-plugins');

const MAPS = ['google.navigation', 'amapuri', 'baidumap', 'geo'];
const SOCIAL = ['instagram', 'snssdk1233', 'xhsdiscover', 'weixin'];

/** Android tells an app only of those others that it says it looks for. */
module.exports = (config) =>
  withAndroidManifest(config, (mod) => {
    const { manifest } = mod.modResults;
    manifest.queries ??= [];
    manifest.queries.push({
      intent: [...MAPS, ...SOCIAL].map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    });
    return mod;
  });
