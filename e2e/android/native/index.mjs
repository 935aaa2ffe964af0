// Gives the bundle the native modules that the installed libraries have, and no others.
import { createExpo } from './expo.mjs';
import { take } from './take.mjs';
import { createTurboModules } from './turbo.mjs';
import { words } from '../words.mjs';

/** Libraries ask for these, and do without them. */
const OPTIONAL = words(`
  AccessibilityManager EXDevLauncher ExpoGo ExpoObserve ExpoUpdates FrameRateLogger
  KeyboardObserver LinkingManager ModalManager NativeModulesProxy NativeUnimoduleProxy RNEdgeToEdge
`);

export function createNative({ facts, behaviours, tell }) {
  const plain = new Set();
  /** The log says so once, for whoever wonders why the app goes no further. */
  function answerPlainly(title) {
    if (!plain.has(title)) tell('plain', `${title} has no behaviour`);
    plain.add(title);
    return null;
  }
  const offered = (modules) =>
    new Proxy(modules, {
      get(all, name) {
        if (!(name in all) && !OPTIONAL.includes(name))
          tell('MISSING', `the Android build has no native module ${String(name)}`);
        return all[name];
      },
    });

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
      const work = behaviour();
      return work ? (work.apply(self, args) ?? null) : answerPlainly(title);
    }
    return function (...args) {
      return isAsync ? new Promise((done) => done(call(this, args))) : call(this, args);
    };
  }
  /** Gives out Nitro's objects. What their methods take isn't checked. */
  const NitroModulesProxy = {
    version: facts.versions['react-native-nitro-modules'].version,
    createHybridObject(name) {
      if (!facts.hybrids.includes(name))
        tell('MISSING', `the Android build has no HybridObject ${name}`);
      const get = (own, key) =>
        own[key] ?? (key === 'then' ? undefined : () => answerPlainly(`${name}.${String(key)}`));
      return new Proxy(behaviours.hybrid[name] ?? {}, { get });
    },
  };
  behaviours.turbo.NitroModules = {
    install: () => void Object.assign(globalThis, { NitroModulesProxy }),
  };
  const tools = { facts, behaviours, tell, method };
  const { modules, tellListeners } = createTurboModules(tools);
  const { expo, expoViews } = createExpo(tools);
  return {
    nativeModuleProxy: offered(modules),
    tellListeners,
    expo: { ...expo, modules: offered(expo.modules) },
    expoViews,
  };
}
