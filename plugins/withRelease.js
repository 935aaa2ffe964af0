const { withAppBuildGradle } = require('expo/config-plugins');

/**
 * What a store asks of a release: a key of one's own, and a number that rises. Gradle takes both from
 * the settings while it builds, so that no password is written down. Without them all stays as it was.
 */
const LINES = `
if (System.getenv('ANDROID_VERSION_CODE')) {
  android.defaultConfig.versionCode = System.getenv('ANDROID_VERSION_CODE') as int
}
if (System.getenv('ANDROID_KEYSTORE')) {
  android.signingConfigs {
    own {
      storeFile file(System.getenv('ANDROID_KEYSTORE'))
      storePassword System.getenv('ANDROID_KEYSTORE_PASSWORD')
      keyAlias System.getenv('ANDROID_KEY_ALIAS')
      keyPassword System.getenv('ANDROID_KEY_PASSWORD') ?: System.getenv('ANDROID_KEYSTORE_PASSWORD')
    }
  }
  android.buildTypes.release.signingConfig = android.signingConfigs.own
}
`;

module.exports = (config) =>
  withAppBuildGradle(config, (mod) => {
    if (!mod.modResults.contents.includes(LINES)) mod.modResults.contents += LINES;
    return mod;
  });
