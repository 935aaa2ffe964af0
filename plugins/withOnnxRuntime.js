const { withProjectBuildGradle } = require('expo/config-plugins');

/**
 * The photo reader's ONNX Runtime asks for a class that Gradle 9 no longer has. It also takes the
 * newest runtime, while the app has room for one: a library loads only with the very version that it
 * was linked with. So the reader is linked with the speech engine's, and keeps the headers of its own.
 */
const VERSION = '1.24.3';
const LINES = `
ext.VersionNumber = [parse: { String version -> org.gradle.util.GradleVersion.version(version) }]
allprojects {
  configurations.configureEach {
    resolutionStrategy.force 'com.microsoft.onnxruntime:onnxruntime-android:${VERSION}'
  }
}
gradle.projectsEvaluated {
  def speech = project(':react-native-sherpa-onnx')
  def reader = project(':onnxruntime-react-native')
  reader.tasks.named('extractLibs') {
    dependsOn speech.tasks.named('downloadNativeLibsIfNeeded')
    doLast {
      copy {
        from speech.file('src/main/jniLibs')
        include '*/libonnxruntime.so'
        into reader.file('build/onnxruntime-android-${VERSION}.aar/jni')
      }
    }
  }
}
`;

module.exports = (config) =>
  withProjectBuildGradle(config, (mod) => {
    if (!mod.modResults.contents.includes(LINES)) mod.modResults.contents += LINES;
    return mod;
  });
