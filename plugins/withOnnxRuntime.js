const { withProjectBuildGradle } = require('expo/config-plugins');

/**
 * The photo reader's ONNX Runtime asks for a class that Gradle 9 no longer has, and would take a
 * newer runtime than the one that the speech engine brings.
 */
const LINES = `
ext.VersionNumber = [parse: { String version -> org.gradle.util.GradleVersion.version(version) }]
allprojects {
  configurations.configureEach {
    resolutionStrategy.force 'com.microsoft.onnxruntime:onnxruntime-android:1.24.3'
  }
}
`;

module.exports = (config) =>
  withProjectBuildGradle(config, (mod) => {
    if (!mod.modResults.contents.includes(LINES)) mod.modResults.contents += LINES;
    return mod;
  });
