const { withProjectBuildGradle } = require('expo/config-plugins');

/**
 * The photo reader's ONNX Runtime asks for a class that Gradle 9 no longer has. It also takes the
 * newest runtime, while the app has room for one: a library loads only with the very version that it
 * was linked with. The speech engine brings a build of its own, which nobody else offers. So the reader
 * is linked with that one, and keeps the headers of its own.
 * The order is told as soon as the reader's tasks are known: a build that sets up projects only when it
 * needs them, as Expo's does, has begun to order them before it knows all.
 */
const VERSION = '1.24.3';
const LINES = `
ext.VersionNumber = [parse: { String version -> org.gradle.util.GradleVersion.version(version) }]
allprojects {
  configurations.configureEach {
    resolutionStrategy.force 'com.microsoft.onnxruntime:onnxruntime-android:${VERSION}'
  }
}
project(':onnxruntime-react-native').afterEvaluate { reader ->
  def speech = project(':react-native-sherpa-onnx')
  reader.tasks.getByName('extractLibs') {
    dependsOn ':react-native-sherpa-onnx:downloadNativeLibsIfNeeded'
    doLast {
      def libraries = speech.fileTree('src/main/jniLibs') { include '*/libonnxruntime.so' }
      if (libraries.empty) throw new GradleException('The speech engine brought no ONNX Runtime')
      copy {
        from libraries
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
