// npm test: everything that must hold before a change is shared.
import { browserForm } from './lib/browserForm.mjs';
import * as checks from './lib/checks.mjs';
import { command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { runSteps } from './lib/steps.mjs';

await command(async () => {
  await preparePackages();
  let web;
  const built = () => (web ??= browserForm());

  console.log('Checking Velmora. This takes a few minutes.');
  // The long ones come first, so that the short ones fill the gaps.
  const { passed, failed } = await runSteps([
    { name: 'browser build', check: async () => (await built(), { passed: 1, failed: 0 }) },
    { name: 'Android bundle', check: checks.androidBundle },
    { name: 'unit and screen tests', check: () => checks.tests() },
    { name: 'types', check: checks.types },
    { name: 'lint', check: () => checks.lint() },
    { name: 'journeys', check: async () => checks.journeys(await built()) },
    { name: 'size of the first load', check: async () => checks.firstLoad(await built()) },
    { name: 'formatting', check: () => checks.formatting() },
    { name: 'import rules', check: checks.importRules },
    { name: 'native Android project', check: checks.nativeProject },
  ]);
  console.log(`${passed} passed, ${failed} failed`);
  return failed ? 1 : 0;
});
