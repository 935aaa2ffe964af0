/*
 * Checks that the simulated Android phone complains about wrong calls and view properties in
 * exactly the expected words. The keys of one table are code and its values the complaints. A
 * child process runs each key against a fresh phone, collects what it is told and prints it all as
 * JSON, which is then compared with the table.
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

const root = join(__dirname, '..');
/**
 * Gives the path as a quoted literal, ready to stand in an import of the script; backslashes in it
 * stay intact.
 */
const android = (file: string) => JSON.stringify(join(root, 'e2e/android', file));

/** What the phone of the tests complains of. Each way is here in which libraries write what they take. */
const COMPLAINTS = {
  "expo.ExpoClipboard.setStringAsync('a', {})": '',
  "expo.ExpoClipboard.setStringAsync('a')":
    'ExpoClipboard.setStringAsync takes 2 arguments, and got 1',
  'expo.ExpoKeepAwake.activate(null)': 'ExpoKeepAwake.activate takes String, and got null',
  "expo.ExpoCrypto.digestStringAsync('SHA-3', 'a', {})":
    'ExpoCrypto.digestStringAsync takes DigestAlgorithm, and got "SHA-3"',
  "expo.ExpoLocation.startLocationUpdatesAsync('a', { accuracy: 3, timeInterval: '9' })":
    'ExpoLocation.startLocationUpdatesAsync.timeInterval takes Long?, and got "9"',
  "new expo.FileSystem.FileSystemFile('file:///a').write(1)":
    'FileSystem.FileSystemFile.write takes Either<String, TypedArray>, and got 1',
  "expo.ExpoClipboard.addListener('copied')":
    'ExpoClipboard never tells copied, only onClipboardChanged',
  "native.ToastAndroid.show('a', 1)": '',
  "native.ToastAndroid.show('a', 'long')": 'ToastAndroid.show takes Number, and got "long"',
  'native.WifiManager.setEnabled(1)': 'WifiManager.setEnabled takes boolean, and got 1',
  'native.Unknown': 'the Android build has no native module Unknown',
  "check('RCTView', { opacity: 1, backgroundColor: 'red' })":
    'RCTView.backgroundColor takes ColorPrimitive, and got "red"',
  "check('RNSScreen', { activityState: 'on' })":
    'RNSScreen.activityState takes Float, and got "on"',
  "check('ViewManagerAdapter_ExpoImage', { contentFit: 'wide' })":
    'ViewManagerAdapter_ExpoImage.contentFit takes ContentFit?, and got "wide"',
};

test('native modules and views refuse what Android refuses', () => {
  // Each call is run by eval, which sees expo, native and check from the loop around it, so the
  // keys of the table may use just these names. An entry starts as an empty string, so a call
  // without complaint still shows up in the result. Messages of the kind "plain" are left out, and
  // what a call throws is dropped: only what went through tell counts.
  const script = `
    import { readFacts } from ${android('facts/index.mjs')};
    import { createNative } from ${android('native/index.mjs')};
    import { createPropCheck } from ${android('propCheck.mjs')};
    const facts = await readFacts(${JSON.stringify(root)});
    const said = {};
    for (const call of ${JSON.stringify(Object.keys(COMPLAINTS))}) {
      said[call] = '';
      const tell = (kind, text) => void (kind !== 'plain' && (said[call] += text));
      const phone = createNative({ facts, behaviours: { turbo: {}, expo: {} }, tell });
      const { expo: { modules: expo }, nativeModuleProxy: native } = phone;
      const check = createPropCheck({ ...facts, tell });
      await (async () => eval(call))().catch(() => {});
    }
    console.log(JSON.stringify(said));`;
  // The script is passed as a module because it uses import and await at its top level. A child
  // that ends with an error makes this line throw, which fails the test.
  const output = execFileSync(process.execPath, ['--input-type=module', '-e', script]);
  // The whole output is parsed, so the script may print nothing but its one line of JSON.
  expect(JSON.parse(String(output))).toEqual(COMPLAINTS);
});
