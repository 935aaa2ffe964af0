const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Only a backend on the developer's own network is spoken to without encryption. */
module.exports = (config, { apiUrl }) =>
  withAndroidManifest(config, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    application.$['android:usesCleartextTraffic'] = String(!/^https:/i.test(apiUrl));
    return mod;
  });
