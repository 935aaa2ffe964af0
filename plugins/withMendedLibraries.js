const { withDangerousMod } = require('expo/config-plugins');
const { existsSync, readFileSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');

const TEXT_OF_LINE = 'lineMap.putString("text", line.text)';

/** What is wrong in the native part of a library, where neither a setting nor JavaScript helps. */
const MENDS = [
  {
    // The phone's voice has to last as long as the app, not as its window: that is made anew when the
    // size of texts changes, and closed while the app still leads the way.
    library: 'expo-speech',
    file: 'android/src/main/java/expo/modules/speech/SpeechModule.kt',
    from: 'OnActivityDestroys {\n      textToSpeech.shutdown()',
    to: 'OnDestroy {\n      textToSpeech.shutdown()',
  },
  {
    // How sure the phone's reader is of a line: a misread dish must not count as checked for allergens.
    // 0 is no answer.
    library: 'rn-mlkit-ocr',
    file: 'android/src/main/java/com/rnmlkitocr/RnMlkitOcrModule.kt',
    from: TEXT_OF_LINE,
    to: `${TEXT_OF_LINE}
              if (line.confidence > 0f) lineMap.putDouble("confidence", line.confidence.toDouble())`,
  },
  {
    // WeChat's answer must bear the word that the request was given. The library forgets to send it
    // along, so that every sign-in would be refused.
    library: 'expo-native-wechat',
    file: 'android/src/main/java/expo/modules/nativewechat/ExpoNativeWechatModule.kt',
    from: 'req.state = req.state',
    to: 'req.state = params.state',
  },
  {
    // Without the quotes it is compiled for Android 12, in place of the app's version. What it needs
    // asks for a newer one, and can stop a release.
    library: 'react-native-wifi-reborn',
    file: 'android/build.gradle',
    from: 'safeExtGet(compileSdkVersion,',
    to: "safeExtGet('compileSdkVersion',",
  },
];

function mend({ library, file, from, to }, builtFromSource) {
  const folder = dirname(require.resolve(`${library}/package.json`));
  if (existsSync(join(folder, 'local-maven-repo')) && !builtFromSource.includes(library))
    throw new Error(
      `${library} is not built from its mended source: see buildFromSource in package.json`,
    );
  const source = readFileSync(join(folder, file), 'utf8');
  if (source.includes(to)) return;
  if (source.split(from).length !== 2)
    throw new Error(
      `${library} has changed. Does ${file} still need what plugins/withMendedLibraries.js does to it?`,
    );
  writeFileSync(
    join(folder, file),
    source.replace(from, () => to),
  );
}

module.exports = (config) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      const project = readFileSync(join(mod.modRequest.projectRoot, 'package.json'), 'utf8');
      const { buildFromSource } = JSON.parse(project).expo.autolinking.android;
      MENDS.forEach((one) => mend(one, buildFromSource));
      return mod;
    },
  ]);
