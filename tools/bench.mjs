// npm run bench: figures to compare from change to change. Each file in tools/bench measures one thing.
import { readdirSync } from 'node:fs';
import { inOwnFolder } from './lib/ownFolder.mjs';
import { command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

await command(async () => {
  await preparePackages();
  let failed = 0;
  const files = readdirSync(new URL('bench/', import.meta.url)).filter((name) =>
    /\.mjs$/.test(name),
  );
  for (const file of files.sort()) {
    const { measure } = await import(`./bench/${file}`);
    try {
      console.log((await inOwnFolder(measure)).join('\n'));
    } catch (error) {
      console.error(`${file} could not measure:`, error);
      failed = 1;
    }
  }
  return failed;
});
