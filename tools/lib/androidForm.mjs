import { execFile } from 'node:child_process';
import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './command.mjs';
import { keptBuild } from './keptBuild.mjs';
import { bin, run } from './processes.mjs';
import { lanes } from './steps.mjs';

const SOURCES = ['modules', 'plugins', 'react-native.config.js', 'e2e/android/facts'];

const QUIET = { CI: '1', EXPO_NO_TELEMETRY: '1' };

/** Where React Native has the compiler for its engine. */
const COMPILERS = {
  linux: 'linux64-bin/hermesc',
  darwin: 'osx-bin/hermesc',
  win32: 'win64-bin/hermesc.exe',
};

/**
 * The folder with the app for Android, as Node runs it: its code as text, its settings, and what the
 * installed libraries offer to it.
 */
export const androidForm = () =>
  keptBuild('android', SOURCES, async (folder) => {
    console.log('Bundling the app for Android. The first time this takes about a minute …');
    const bundling = bundle(folder);
    const configuring = run([bin('expo'), 'config', '--json', '--type', 'public'], { env: QUIET });
    const { readFacts } = await import('../../e2e/android/facts/index.mjs');
    const facts = await readFacts(root);
    const { output } = await configuring;
    const said = await bundling;
    if (said.code === 0) {
      // Plugins may have said something before it.
      const config = output.split('\n').find((line) => line.startsWith('{'));
      writeFileSync(join(folder, 'config.json'), config);
      writeFileSync(join(folder, 'facts.json'), JSON.stringify(facts));
    }
    return said;
  });

function bundle(folder) {
  const options = {
    platform: 'android',
    dev: false,
    minify: false,
    bytecode: false,
    'max-workers': lanes,
    'entry-file': 'src/start/entry.ts',
    'bundle-output': join(folder, 'app.js'),
    'assets-dest': join(folder, 'assets'),
  };
  const words = Object.entries(options).flatMap(([name, value]) => [`--${name}`, `${value}`]);
  return run([bin('expo'), 'export:embed', ...words], { env: QUIET });
}

/** Whether the phone's engine takes a script. */
export const compileForPhone = (script) =>
  new Promise((done) => {
    const compiler = join(
      root,
      'node_modules/hermes-compiler/hermesc',
      COMPILERS[process.platform],
    );
    const words = ['-w', '-emit-binary', '-out', `${script}.hbc`, script];
    execFile(compiler, words, (error, _, output) => {
      rmSync(`${script}.hbc`, { force: true });
      done({ code: error ? 1 : 0, output: output || error?.message });
    });
  });
