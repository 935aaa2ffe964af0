// npm run check -- FOLDER …: the quick checks of some folders or files, while their work is under way.
import { existsSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { androidForm } from './lib/androidForm.mjs';
import { browserForm } from './lib/browserForm.mjs';
import * as checks from './lib/checks.mjs';
import { Hint, command, root } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { runSteps } from './lib/steps.mjs';

await command(async () => {
  const paths = process.argv.slice(2).map((path) => relative(root, resolve(root, path)) || '.');
  const missing = paths.find((path) => !existsSync(resolve(root, path)));
  if (missing) throw new Hint(`There is no ${missing}`);
  if (!paths.length) throw new Hint('Name folders or files: npm run check -- src/trips src/pins');
  await preparePackages();

  const isJourney = (path) => path.startsWith('e2e') && checks.journeyFiles([path]).length > 0;
  const [journeys, others] = [paths.filter(isJourney), paths.filter((path) => !isJourney(path))];
  const steps = [
    { name: 'types of the project', check: checks.types },
    { name: 'import rules of the project', check: checks.importRules },
    { name: 'lint', check: () => checks.lint(paths) },
    { name: 'formatting', check: () => checks.formatting(paths) },
  ];
  if (others.length)
    steps.unshift({ name: 'unit and screen tests', check: (tell) => checks.tests(others, tell) });
  if (checks.journeyFiles(journeys).some(checks.isForAndroid))
    steps.unshift({
      name: 'the Android app',
      check: async (tell) => checks.androidJourneys(await androidForm(), journeys, tell),
    });
  if (journeys.length)
    steps.unshift({
      name: 'journeys',
      check: async (tell) => checks.journeys(await browserForm(), journeys, tell),
    });
  return (await runSteps(steps)).failed ? 1 : 0;
});
