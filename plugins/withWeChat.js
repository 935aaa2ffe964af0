const { withDangerousMod } = require('expo/config-plugins');
const { readFileSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

const SENT = 'sendBroadcast(intentToBroadcast);';

/** WeChat's answer holds the key to an account: it goes to this app and not to every app on the phone. */
module.exports = (config) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      const sources = join(mod.modRequest.platformProjectRoot, 'app/src/main/java');
      const folder = join(sources, ...mod.android.package.split('.'), 'wxapi');
      for (const name of ['WXEntryActivity.java', 'WXPayEntryActivity.java']) {
        const source = readFileSync(join(folder, name), 'utf8');
        if (!source.includes(SENT))
          throw new Error(
            `expo-native-wechat has changed. Who hears the answer that its ${name} sends? See plugins/withWeChat.js`,
          );
        const own = 'sendBroadcast(intentToBroadcast.setPackage(getPackageName()));';
        writeFileSync(join(folder, name), source.replace(SENT, own));
      }
      return mod;
    },
  ]);
