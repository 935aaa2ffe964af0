const { withDangerousMod } = require('expo/config-plugins');
const { readFileSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');

/** Mends a file of an installed library. Of one that has changed since, it says so. */
exports.withLibraryFile = (config, { library, file, from, to }) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      const path = join(dirname(require.resolve(`${library}/package.json`)), file);
      const before = readFileSync(path, 'utf8');
      if (before.includes(to)) return mod;
      const after = before.replace(from, () => to);
      if (after === before) throw new Error(`${library} no longer has what is mended in ${file}`);
      writeFileSync(path, after);
      return mod;
    },
  ]);
