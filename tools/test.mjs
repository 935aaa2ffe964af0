// npm test: everything that must hold before a change is shared.
import { androidForm } from './lib/androidForm.mjs';
import { browserForm } from './lib/browserForm.mjs';
import * as checks from './lib/checks.mjs';
import { prepareChromium } from './lib/chromium.mjs';
import { command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { runSteps } from './lib/steps.mjs';

await command(async () => {
  // The journeys wait for it, and for nobody else.
  void prepareChromium();
  await preparePackages();
  let web;
  const built = () => (web ??= browserForm());
  let android;
  const bundled = () => (android ??= androidForm());

  console.log('Checking Velmora. This takes about twelve minutes on eight cores.');
  // The long ones come first, so that the short ones fill the gaps. Journeys begin with the build.
  const { passed, failed } = await runSteps([
    { name: 'journeys', check: async (tell) => checks.journeys(await built(), ['e2e'], tell) },
    { name: 'unit and screen tests', check: (tell) => checks.tests([], tell) },
    {
      name: 'the Android app',
      check: async (tell) => checks.androidJourneys(await bundled(), ['e2e'], tell),
    },
    { name: 'lint', check: () => checks.lint() },
    { name: 'types', check: checks.types },
    {
      name: 'compiling for Android',
      check: async () => checks.compiledForAndroid(await bundled()),
    },
    { name: 'formatting', check: () => checks.formatting() },
    { name: 'import rules', check: checks.importRules },
    { name: 'native Android project', check: checks.nativeProject },
    { name: 'size of the first load', check: async () => checks.firstLoad(await built()) },
  ]);
  console.log(`${passed} passed, ${failed} failed`);
  return failed ? 1 : 0;
});
