// npm run bench [NAME]: figures to compare from change to change. Each file in tools/bench measures one thing.
import { readdirSync } from 'node:fs';
import { inOwnFolder } from './lib/ownFolder.mjs';
import { Hint, command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

await command(async () => {
  await preparePackages();
  let failed = 0;
  // Only names ending in .mjs in the folder itself count, so its subfolders and a data file such
  // as firstLoad.json are passed over.
  const all = readdirSync(new URL('bench/', import.meta.url)).filter((name) => /\.mjs$/.test(name));
  const wanted = process.argv[2];
  const files = wanted ? all.filter((name) => name === `${wanted}.mjs`) : all.sort();
  if (!files.length) {
    throw new Hint(`There is no "${wanted}". These are: ${all.join(', ').replaceAll('.mjs', '')}`);
  }
  // One after another, so that no measurement takes processor time from the next.
  for (const file of files) {
    const { measure } = await import(`./bench/${file}`);
    try {
      console.log((await inOwnFolder(measure)).join('\n'));
    } catch (error) {
      console.error(`${file} could not measure:`, error);
      // A failed measurement does not keep the others from running, but the run still returns 1.
      failed = 1;
    }
  }
  return failed;
});
