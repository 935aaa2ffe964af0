// npm run android: the app on a phone or an emulator, with the backend of this machine. What follows
// "--" goes to Expo: "--device" asks which phone, "--variant release" makes an app that needs no cable.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { homedir, networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { startBackend } from './lib/backend.mjs';
import { Hint, command, root } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { checkPort } from './lib/port.mjs';
import { bin, launch } from './lib/processes.mjs';

function findSdk() {
  const { ANDROID_HOME, ANDROID_SDK_ROOT } = process.env;
  const usual = ['Android/Sdk', 'Library/Android/sdk', 'AppData/Local/Android/Sdk'];
  const places = [ANDROID_HOME, ANDROID_SDK_ROOT, ...usual.map((path) => join(homedir(), path))];
  const found = places.find((place) => place && existsSync(join(place, 'platform-tools')));
  if (found) return found;
  throw new Hint(
    'The Android SDK is missing: install Android Studio, open it once, then try again (or set ANDROID_HOME to the folder of the SDK).',
  );
}

function checkJava() {
  const { JAVA_HOME } = process.env;
  const java = JAVA_HOME ? join(JAVA_HOME, 'bin/java') : 'java';
  // It tells its version as an error. Before 9 that began with "1.".
  const version = /version "(\d+)/.exec(spawnSync(java, ['-version']).stderr ?? '')?.[1];
  if (Number(version) >= 17) return;
  throw new Hint(
    `${version ? 'Java is too old' : 'Java is missing'}: install a JDK 17, or set JAVA_HOME to the one of Android Studio (its folder "jbr").`,
  );
}

/**
 * What the assistant runs on is no part of its package. Without it the app builds all the same, and
 * the assistant never starts.
 */
async function fetchAssistantLibraries() {
  const library = join(root, 'node_modules/llama.rn');
  const list = join(library, 'install/native-artifacts.json');
  const { artifacts } = JSON.parse(readFileSync(list, 'utf8'));
  // There is no app for iPhones, whose part is as large.
  const forAndroid = artifacts.filter(({ relativePath }) => relativePath.startsWith('android/'));
  writeFileSync(list, JSON.stringify({ artifacts: forAndroid }));
  const code = await launch([join(library, 'install/download-native-artifacts.js')], {
    stdio: 'inherit',
  }).ended;
  if (code === 0 && existsSync(join(library, 'android/src/main/jniLibs'))) return;
  throw new Hint(
    'The libraries of the assistant could not be fetched, for the reason above: check the connection to github.com, then try again.',
  );
}

/** Networks inside this machine, and tunnels out of it. */
const NOT_SHARED = /^(docker|veth|br-|virbr|vmnet|vbox|vEthernet|utun|tun|tap|wg|tailscale)/i;

/** How a phone in the same network reaches this machine. */
const ownAddress = () =>
  Object.entries(networkInterfaces())
    .filter(([name]) => !NOT_SHARED.test(name))
    .flatMap(([, addresses]) => addresses)
    .find(({ family, internal }) => family === 'IPv4' && !internal)?.address;

async function localBackend() {
  const port = await checkPort(8090);
  const { ended } = await startBackend({ HOST: '0.0.0.0', PORT: String(port) });
  // An emulator knows its machine under this number, also without a network.
  return { address: `http://${ownAddress() ?? '10.0.2.2'}:${port}`, ended };
}

await command(async () => {
  const sdk = findSdk();
  checkJava();
  await preparePackages();
  await fetchAssistantLibraries();
  const backend = process.env.API_URL ? { address: process.env.API_URL } : await localBackend();
  // What is written anew is no part of the repository: its state doesn't matter.
  const quiet = { EXPO_NO_TELEMETRY: '1', EXPO_NO_GIT_STATUS: '1' };
  const env = { ANDROID_HOME: sdk, API_URL: backend.address, ...quiet };
  console.log(`The app will talk to ${env.API_URL}.`);
  const expo = (...args) => launch([bin('expo'), ...args], { env, stdio: 'inherit' }).ended;
  const code =
    (await expo('prebuild', '-p', 'android', '--no-install')) ||
    (await expo('run:android', ...process.argv.slice(2)));
  if (code || !backend.ended) return code;
  console.log('The backend goes on for the app. Press Ctrl+C to end it.');
  return backend.ended;
});
