// What the installed libraries offer to JavaScript on Android, read from their own sources.
import { execFile } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expoModules } from './expo.mjs';
import { reactNativeFacts } from './reactNative.mjs';
import { textsUnder } from './source.mjs';

const run = promisify(execFile);
const packageOf = (folder) => JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));

/** The JavaScript of some packages compares its version with that of their native side. */
function versionOf(folder) {
  const { name, version } = packageOf(folder);
  const [major, minor, patch] = version.split(/[.-]/).map(Number);
  return [name, { version, major, minor, patch }];
}

/** The objects that libraries register with Nitro. */
const hybridObjects = (folders) =>
  folders
    .flatMap((folder) => textsUnder(join(folder, 'nitrogen/generated/android'), /\.cpp$/))
    .flatMap((text) => [...text.matchAll(/registerHybridObjectConstructor\(\s*"([^"]+)"/g)])
    .map(([, name]) => name);

/** Everything that the Android build would link, as Expo's own tool finds it. */
export async function readFacts(root) {
  const installed = join(root, 'node_modules');
  const tool = join(installed, 'expo-modules-autolinking/bin/expo-modules-autolinking.js');
  const ask = async (what) => {
    const call = [tool, what, '--platform', 'android', '--json'];
    const { stdout } = await run(process.execPath, call, { cwd: root, maxBuffer: 1e8 });
    return JSON.parse(stdout);
  };
  const [expo, { dependencies }] = await Promise.all([ask('resolve'), ask('react-native-config')]);
  const folders = Object.values(dependencies).map((library) => library.root);
  const { modules, views } = reactNativeFacts(
    join(installed, 'react-native'),
    Object.values(dependencies).map(({ root: folder, platforms }) => {
      const { codegenConfig } = packageOf(folder);
      const specs = codegenConfig && join(folder, codegenConfig.jsSrcsDir);
      return { specs, sources: platforms.android.sourceDir };
    }),
  );
  const others = ['react-native', 'expo-modules-core'].map((name) => join(installed, name));
  return {
    expo: expoModules(expo.modules),
    turbo: modules,
    views,
    hybrids: hybridObjects(folders),
    versions: Object.fromEntries([...folders, ...others].map(versionOf)),
  };
}
