const { withDangerousMod } = require('expo/config-plugins');
const { readFileSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');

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
  withDangerousMod(config, [
    'android',
    (mod) => {
      const library = dirname(require.resolve('expo-native-wechat/package.json'));
      const file = join(
        library,
        'android/src/main/java/expo/modules/nativewechat/ExpoNativeWechatModule.kt',
      );
      const before = readFileSync(file, 'utf8');
      const after = before.replace('req.state = req.state', 'req.state = params.state');
      if (!after.includes('req.state = params.state'))
        throw new Error('expo-native-wechat no longer asks for a sign-in as it did');
      if (after !== before) writeFileSync(file, after);
      return mod;
    },
  ]);

module.exports = (config) => withWeChatState(withPrivateWeChatAnswer(config));
