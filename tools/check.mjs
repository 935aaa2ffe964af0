// npm run check -- FOLDER: the quick checks of one folder, while its work is under way.
import { existsSync } from 'node:fs';
import { relative, resolve } from 'node:path';
import { browserForm } from './lib/browserForm.mjs';
import * as checks from './lib/checks.mjs';
import { Hint, command, root } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { runSteps } from './lib/steps.mjs';

await command(async () => {
  const folder = process.argv[2] && relative(root, resolve(root, process.argv[2]));
  if (!folder || !existsSync(resolve(root, folder))) {
    throw new Hint('Name a folder or a file: npm run check -- src/trips');
  }
  await preparePackages();
  const journeys = folder.startsWith('e2e');
  return runSteps([
    journeys
      ? { name: 'journeys', check: async () => checks.journeys(await browserForm(), folder) }
      : { name: 'unit and screen tests', check: () => checks.tests(folder) },
    { name: 'types of the project', check: checks.types },
    { name: 'lint', check: () => checks.lint(folder) },
    { name: 'formatting', check: () => checks.formatting(folder) },
  ]);
});
