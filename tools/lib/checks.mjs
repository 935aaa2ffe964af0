import { cpSync, existsSync, readFileSync, readdirSync } from 'node:fs';
import { extname, join, relative } from 'node:path';
import { compileForPhone } from './androidForm.mjs';
import { findChromium, prepareChromium } from './chromium.mjs';
import { root } from './command.mjs';
import { firstScripts, packedSize } from './firstLoad.mjs';
import { inOwnFolder } from './ownFolder.mjs';
import { bin, run } from './processes.mjs';
import { lanes, oneCheck } from './steps.mjs';
import { lacking } from './writtenProject.mjs';

const CODE = '**/*.{js,cjs,mjs,ts,tsx}';

/** Goes on from the last time: only what has changed since, and what depends on it, is checked anew. */
export const types = async () =>
  oneCheck(
    await run([
      bin('typescript', 'tsc'),
      ...['--noEmit', '-p', '.', '--incremental', '--tsBuildInfoFile', 'build/types.tsbuildinfo'],
    ]),
  );

/** Some files are looked at without the rules that know types: these read the whole project first. */
export const lint = async (paths) =>
  oneCheck(
    await run(
      [
        bin('eslint'),
        ...['--max-warnings', '0', '--no-warn-ignored', '--no-error-on-unmatched-pattern'],
        ...(paths ?? ['.']),
      ],
      { env: paths && { LINT_WITHOUT_TYPES: '1' } },
    ),
  );

export const formatting = async (paths = ['.']) =>
  oneCheck(
    await run([
      bin('prettier'),
      ...['--check', '--log-level', 'warn', '--no-error-on-unmatched-pattern'],
      // Tables of data may have a line a row.
      ...paths.map((path) => (extname(path) ? path : `${path}/${CODE}`)),
    ]),
  );

export const importRules = async () =>
  oneCheck(
    await run([
      bin('dependency-cruiser', 'depcruise'),
      ...['--output-type', 'err-long', 'src', 'server', 'e2e', 'tools'],
    ]),
  );

/**
 * A busy machine can spoil a run. A few that failed are run again by themselves: what fails again
 * counts, what passes is named with what it said, so that it can be made steadier.
 */
async function again({ passed, failed, output, failing }, runThem) {
  if (!failed || !failing.length || failing.length > 3) return { passed, failed, output };
  const second = await runThem(failing);
  const total = passed + failed;
  // Whoever was not found again has not passed either.
  if (second.failed || second.passed < failing.length) {
    const left = second.failed || failed;
    return { passed: total - left, failed: left, output: second.output || output };
  }
  const note = `passed only by themselves: ${failing.join(', ')}\n${output}`;
  return { passed: total, failed: 0, note };
}

/** Listens to a program that tells of each test as it ends: counts them, and names a failure at once. */
function counting(tell) {
  let ended = 0;
  return ({ name, hasFailed, of }) => {
    tell(`${(ended += 1)} of ${of}`);
    if (hasFailed) console.log(`… failed: ${name}`);
  };
}

/** Unit and screen tests, all or those of some folders. */
export async function tests(paths, tell) {
  const listen = counting((howMany) => tell(`${howMany} files`));
  const first = await jest([`--maxWorkers=${lanes}`, '--passWithNoTests', ...paths], listen);
  return again(first, (files) => jest(['--runInBand', '--runTestsByPath', ...files]));
}

const jest = (options, listen = () => undefined) =>
  inOwnFolder(async (folder) => {
    const report = join(folder, 'jest.json');
    const { code, output } = await run(
      [
        bin('jest'),
        ...['--ci', '--json', `--outputFile=${report}`, '--reporters=./tools/lib/tellFiles.cjs'],
        ...options,
      ],
      { listen },
    );
    if (!existsSync(report)) return { ...oneCheck({ code: code || 1, output }), failing: [] };
    const said = JSON.parse(readFileSync(report, 'utf8'));
    const failed = said.numFailedTests + said.numRuntimeErrorTestSuites;
    return {
      passed: said.numPassedTests,
      failed: code === 0 ? failed : Math.max(1, failed),
      output: said.testResults.map(({ message }) => message).join('\n') || output,
      failing: said.testResults
        .filter(({ status }) => status === 'failed')
        .map(({ name }) => relative(root, name)),
    };
  });

/** One ordinary import of a heavy library can bring it to every visitor. */
export function firstLoad(web) {
  const { limit } = JSON.parse(readFileSync(join(root, 'tools/bench/firstLoad.json'), 'utf8'));
  const size = packedSize(web, firstScripts(web));
  const output = `The scripts that every visitor loads have ${size} bytes after gzip, more than ${limit}. "npm run bench" names the largest.`;
  return oneCheck({ code: size > limit ? 1 : 0, output });
}

/** They take longest, so they begin first: at the end everybody would wait for them alone. */
const LONG = /(wholeTrip|[dD]ay|alarms|navigation|examples|papers|voice|offline)\.journey/;

export function journeyFiles(parts) {
  const names = readdirSync(join(root, 'e2e')).filter((name) => name.endsWith('.journey.ts'));
  return names
    .map((name) => `e2e/${name}`)
    .filter((path) => parts.some((part) => path.includes(part)))
    .sort((a, b) => LONG.test(b) - LONG.test(a));
}

/** Journeys through the browser form in `web`. */
export async function journeys(web, parts, tell) {
  await prepareChromium();
  findChromium();
  // More of them would wait for the backends, which share a process, and for the browser's maps.
  return walkAll({ WEB: web }, journeyFiles(parts), 2 * lanes, tell);
}

/** Whether some journeys of a file go through the Android app too. */
export const isForAndroid = (file) =>
  /\bandroid: (true|'only')/.test(readFileSync(join(root, file), 'utf8'));

/** Journeys through the Android app of the build in `android`, which runs in Node. */
export const androidJourneys = (android, parts, tell) =>
  walkAll({ ANDROID: android }, journeyFiles(parts).filter(isForAndroid), lanes, tell);

async function walkAll(build, files, atOnce, tell) {
  const first = await walk(build, files, { atOnce, listen: counting(tell) });
  return again(first, (names) => walk(build, files, { names }));
}

const exactly = (name) => `^${name.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&')}$`;

async function walk(build, files, { atOnce = 1, names = [], listen = () => undefined }) {
  const ended = [];
  const { code, output } = await run(
    [
      ...['--import', 'tsx', '--test-reporter=./tools/lib/tellJourneys.mjs'],
      ...names.map((name) => `--test-name-pattern=${exactly(name)}`),
      'e2e/together.ts',
    ],
    {
      env: { ...build, FILES: files.join(), AT_ONCE: `${atOnce}` },
      listen: (journey) => {
        ended.push(journey);
        listen(journey);
      },
    },
  );
  const broken = ended.filter(({ hasFailed }) => hasFailed);
  // What had begun when the process crashed has not passed either.
  const all = names.length || (ended[0]?.of ?? (code ? 1 : 0));
  const lost = Math.max(0, all - ended.length);
  return {
    passed: ended.length - broken.length,
    failed: Math.max(broken.length + lost, code === 0 ? 0 : 1),
    output: [...broken.map((journey) => journey.output), output].join('\n'),
    failing: lost ? [] : broken.map(({ name }) => name),
  };
}

/** As a release does with the app's code. */
export const compiledForAndroid = async (android) =>
  oneCheck(await compileForPhone(join(android, 'app.js')));

/** Writes the native project into a folder of its own, so that the working copy stays clean. */
export const nativeProject = () =>
  inOwnFolder(async (folder) => {
    for (const path of ['package.json', 'app.config.ts', 'assets', 'plugins']) {
      if (existsSync(join(root, path)))
        cpSync(join(root, path), join(folder, path), { recursive: true });
    }
    const said = await run([bin('expo'), 'prebuild', folder, '-p', 'android', '--no-install'], {
      env: { CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_GIT_STATUS: '1' },
    });
    if (said.code) return oneCheck(said);
    const missing = lacking(join(folder, 'android'));
    return oneCheck({ code: missing.length, output: missing.join('\n') });
  });
