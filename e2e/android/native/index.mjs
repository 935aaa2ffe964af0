// Gives the bundle the native modules that the installed libraries have, and no others.
import { createExpo } from './expo.mjs';
import { take } from './take.mjs';
import { createTurboModules } from './turbo.mjs';

export function createNative({ facts, behaviours, tell }) {
  /** A native method. It takes what Android takes, and answers nothing unless it has a behaviour. */
  function method({ title, types, needsAll, classes, isAsync, behaviour }) {
    const needed = needsAll ? types.length : types.findLastIndex((type) => !type.endsWith('?')) + 1;
    function call(self, args) {
      try {
        if (args.length < needed || args.length > types.length) {
          throw new TypeError(`${title} takes ${types.length} arguments, and got ${args.length}`);
        }
        args.forEach((value, at) => take(title, types[at], value, classes));
      } catch (error) {
        // The app may catch it and go on without.
        tell('REFUSED', error.message);
        throw error;
      }
      return behaviour()?.apply(self, args) ?? null;
    }
    return function (...args) {
      return isAsync ? new Promise((done) => done(call(this, args))) : call(this, args);
    };
  }
  const tools = { facts, behaviours, tell, method };
  return { ...createTurboModules(tools), ...createExpo(tools) };
}
