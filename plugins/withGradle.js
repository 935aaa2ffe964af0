const {
  AndroidConfig,
  withAppBuildGradle,
  withGradleProperties,
  withProjectBuildGradle,
  withSettingsGradle,
} = require('expo/config-plugins');

/** Checking a release needs more than twice what the template gives. */
const MEMORY = '-Xmx4096m -XX:MaxMetaspaceSize=1536m';

const withProperties = (config) =>
  withGradleProperties(config, (mod) => {
    const { updateAndroidBuildProperty } = AndroidConfig.BuildProperties;
    updateAndroidBuildProperty(mod.modResults, 'org.gradle.jvmargs', MEMORY);
    // `npm run android` writes the project anew, and Gradle would compile everything once more.
    updateAndroidBuildProperty(mod.modResults, 'org.gradle.caching', 'true');
    return mod;
  });

const PLUGINS = '\nplugins {\n';
const JAVA = '  id("org.gradle.toolchains.foojay-resolver-convention") version "1.0.0"\n';

/** React Native compiles with Java 17. Where there is only a newer one, Gradle fetches it. */
const withJava17 = (config) =>
  withSettingsGradle(config, (mod) => {
    const { contents } = mod.modResults;
    if (contents.includes(JAVA)) return mod;
    if (!contents.includes(PLUGINS))
      throw new Error(
        'The template has changed: where does its settings.gradle list plugins? See plugins/withGradle.js',
      );
    mod.modResults.contents = contents.replace(PLUGINS, PLUGINS + JAVA);
    return mod;
  });

/**
 * Push notifications bring version 5, with which React Native fails at its first request. Their library
 * leaves it out under one name only.
 */
const OKHTTP = `
allprojects {
  configurations.configureEach {
    exclude group: 'com.squareup.okhttp3', module: 'okhttp-jvm'
    resolutionStrategy.eachDependency {
      if (requested.group == 'com.squareup.okhttp3') useVersion '4.12.0'
    }
  }
}
`;

/**
 * Packages that have been installed anew lack what `npm run android` has put into them. The app would be
 * built all the same: without its assistant, and with the faults of the libraries that are mended.
 */
const PACKAGES = `
if (!file('../node_modules/llama.rn/android/src/main/jniLibs').exists()) {
  throw new GradleException('Packages have been installed anew: run "npm run android" first')
}
`;

const withRootLines = (config) =>
  withProjectBuildGradle(config, (mod) => {
    for (const lines of [OKHTTP, PACKAGES]) {
      if (!mod.modResults.contents.includes(lines)) mod.modResults.contents += lines;
    }
    return mod;
  });

/** Where models lie that come with the app, instead of being downloaded. They need no import. */
const MODELS = "\nandroid.sourceSets.main.assets.srcDir '../../assets/phone'\n";

const withOwnModels = (config) =>
  withAppBuildGradle(config, (mod) => {
    if (!mod.modResults.contents.includes(MODELS)) mod.modResults.contents += MODELS;
    return mod;
  });

module.exports = (config) => withOwnModels(withRootLines(withJava17(withProperties(config))));
