const { withDangerousMod } = require('expo/config-plugins');
const { readFileSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { withLibraryFile } = require('./libraryFile');

const library = 'expo-native-wechat';

/** WeChat's answer holds the key to an account: it goes to this app and not to every app on the phone. */
const withPrivateWeChatAnswer = (config) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      const folder = join(
        mod.modRequest.platformProjectRoot,
        'app/src/main/java',
        ...mod.android.package.split('.'),
        'wxapi',
      );
      for (const name of ['WXEntryActivity.java', 'WXPayEntryActivity.java']) {
        const file = join(folder, name);
        const before = readFileSync(file, 'utf8');
        const after = before.replace(
          'sendBroadcast(intentToBroadcast);',
          'sendBroadcast(intentToBroadcast.setPackage(getPackageName()));',
        );
        if (after === before) throw new Error(`${name} no longer sends its answer as it did`);
        writeFileSync(file, after);
      }
      return mod;
    },
  ]);

/**
 * The answer must bear the word that the request was given. The library forgets to send it along, so
 * that every sign-in with WeChat would be refused.
 */
const withWeChatState = (config) =>
  withLibraryFile(config, {
    library,
    file: 'android/src/main/java/expo/modules/nativewechat/ExpoNativeWechatModule.kt',
    from: 'req.state = req.state',
    to: 'req.state = params.state',
  });

/** Else its Kotlin is compiled for the Java that builds, and its Java for 17: with a newer one that fails. */
const withOneJavaTarget = (config) =>
  withLibraryFile(config, {
    library,
    file: 'android/build.gradle',
    from: /  def agpVersion = [\s\S]*?\n  }\n/,
    to: `  compileOptions {
    sourceCompatibility JavaVersion.VERSION_17
    targetCompatibility JavaVersion.VERSION_17
  }

  kotlinOptions {
    jvmTarget = '17'
  }
`,
  });

module.exports = (config) => withOneJavaTarget(withWeChatState(withPrivateWeChatAnswer(config)));
