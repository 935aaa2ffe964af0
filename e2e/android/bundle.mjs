// The app's code as Metro puts it together: numbered modules, each with its source readable.
import { readFileSync } from 'node:fs';
import vm from 'node:vm';

/** What follows on the code of a module: its number, and what it needs. */
const END = /\n\},\s*(\d+),\s*[[{]/g;

export function openBundle(file) {
  const code = readFileSync(file, 'utf8').replace(/^\/\/# source\w+=.*$/gm, '');
  return {
    run: () => vm.runInThisContext(code, { filename: 'app.js' }),
    /** The module whose code has these words. */
    moduleWith(words) {
      const at = code.indexOf(words);
      if (at < 0) throw new Error(`Nothing in the app says ${words}`);
      END.lastIndex = at;
      return globalThis.__r(Number(END.exec(code)[1]));
    },
    /** Runs every module, also those that few travellers ever reach: each asks for what it needs. */
    loadAll() {
      const { ErrorUtils } = globalThis;
      const handler = ErrorUtils.getGlobalHandler();
      // Some are only for other platforms, and fail for that.
      ErrorUtils.setGlobalHandler(() => {});
      for (const [, id] of code.matchAll(END)) globalThis.__r(Number(id));
      ErrorUtils.setGlobalHandler(handler);
    },
  };
}
