// A phone that runs the app's Android bundle: native modules, views and events, all within Node.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { createBehaviours } from './behaviours/index.mjs';
import { openBundle } from './bundle.mjs';
import { createFabric } from './fabric.mjs';
import { createHand } from './hand.mjs';
import { leaveHermesOnly } from './hermes.mjs';
import { createNative } from './native/index.mjs';
import { createPropCheck } from './propCheck.mjs';
import { createScheduler, createThread } from './thread.mjs';
import { words } from './words.mjs';
import { createWorklets } from './worklets/index.mjs';

const { clearTimeout, process } = globalThis;
const ROOT = join(import.meta.dirname, '../..');
const CONSOLE = words(`
  log info debug trace warn error group groupEnd groupCollapsed table time timeEnd count dir
`);

const firstLines = (text) => String(text).split('\n').slice(0, 8).join('\n');
function inWords(value) {
  if (value instanceof Error) return firstLines(value.stack);
  return typeof value === 'string' ? value : JSON.stringify(value)?.slice(0, 600);
}
const readJson = (...path) => JSON.parse(readFileSync(join(...path), 'utf8'));

/**
 * Starts the app of a build. `folder` is the phone's storage: a later start with the same one finds
 * what the app has left there. `begins` is what is so from the start, such as the link that starts it,
 * and `seen` names the tutorials that its user knows. `tell(kind, text)` gets all that happens. Answers
 * what a journey can ask of the phone.
 */
export function startPhone({ build, folder, apiUrl, ahead, begins, seen, tell, ...given }) {
  const bundle = openBundle(join(build, 'app.js'));
  const facts = readJson(build, 'facts.json');
  const config = readJson(build, 'config.json');
  // With any key, cards are paid by in the phone's own sheet: see behaviours/payments.mjs.
  Object.assign(config.extra, { apiUrl, stripePublishableKey: 'pk_test_journey' });

  const crash = (error, where) => tell('CRASH', `${where}: ${error?.stack ?? error}`);
  const thread = createThread({ ahead, crash });
  const { guarded, nextFrame, now, slowDuring, soon, timers } = thread;
  const phone = {
    ...given,
    splash: true,
    now,
    versions: facts.versions,
  };
  const callable = new Map();
  const emit = (event, payload) =>
    soon(() => {
      const emitter = callable.get('RCTDeviceEventEmitter')();
      emitter.emit(event, payload);
    }, event);

  const behaviours = createBehaviours({
    root: ROOT,
    folder,
    config,
    emit,
    slowDuring,
    timers,
    tell,
    phone,
  });
  const { nativeModuleProxy, expo, expoViews, tellListeners } = createNative({
    facts,
    behaviours,
    tell,
  });
  phone.expo = expo;
  phone.tellListeners = guarded(tellListeners, 'event');
  for (const [name, ...values] of begins) phone.steering[name](...values);

  const names = Object.keys(facts.views);
  const fabric = createFabric({
    views: [...names, ...names.map((name) => `RCT${name}`), ...expoViews],
    tell,
    check: createPropCheck({ ...facts, tell }),
    loadPicture: phone.loadPicture,
    later: (fn) => soon(fn, 'layout'),
  });
  behaviours.turbo.NativeDOMCxx = fabric.dom;

  process.on('unhandledRejection', (error) => {
    // Node 22 prepares a `fetch` for itself, which needs more than a phone's engine has. Nobody uses it.
    if (/node:internal\/deps\/undici/.test(error?.stack)) return;
    tell('REJECTION', firstLines(error?.stack ?? error));
  });
  process.on('uncaughtException', (error) => crash(error, 'uncaught'));
  leaveHermesOnly((expression) => tell('expression', expression));
  const writes = (kind) => [
    kind,
    (...args) => tell(kind === 'error' ? 'ERROR' : `console.${kind}`, args.map(inWords).join(' ')),
  ];
  Object.assign(globalThis, {
    global: globalThis,
    console: { ...Object.fromEntries(CONSOLE.map(writes)), assert() {} },
    ...behaviours.timers,
    requestAnimationFrame: nextFrame,
    cancelAnimationFrame: clearTimeout,
    nativePerformanceNow: now,
    nativeModuleProxy,
    nativeFabricUIManager: fabric.manager,
    nativeRuntimeScheduler: createScheduler(timers, now),
    __nativeComponentRegistry__hasComponent: (name) => fabric.known.has(name),
    __blobCollectorProvider: () => ({}),
    RN$Bridgeless: true,
    RN$registerCallableModule: (name, factory) => void callable.set(name, factory),
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: (name) =>
      fabric.known.has(name) ? { Commands: {}, NativeProps: {} } : null,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
  });
  Object.defineProperty(globalThis, 'expo', { value: expo, enumerable: true });
  const worklets = createWorklets({
    behaviours,
    emit,
    fabric,
    guarded,
    nextFrame,
    phone,
    tell,
    timers,
  });

  guarded(bundle.run, 'bundle')();
  const { kv } = bundle.moduleWith('INSERT OR REPLACE INTO entries');
  for (const name of seen) void kv.set(`tutorial_seen_v1_${name}`, 'true');
  let surface = 0;
  let hasScreen = false;
  /** Also when the app was started without a screen, or has lost it. */
  phone.showScreen = () => {
    if (hasScreen) return;
    hasScreen = true;
    // React Native counts them so.
    surface += surface ? 10 : 1;
    const start = { rootTag: surface, initialProps: {}, fabric: true };
    guarded(() => globalThis.RN$AppRegistry.runApplication('main', start, 1), 'runApplication')();
  };
  /** The system closes the app's screen, and its code runs on. */
  function closeScreen() {
    phone.goes('background');
    globalThis.RN$stopSurface(surface);
    hasScreen = false;
  }
  if (phone.inFront) phone.showScreen();

  const steering = {
    ...phone.steering,
    backend: () => apiUrl,
    advance: thread.advance,
    closeScreen,
  };
  return {
    ...createHand({ advance: thread.advance, emit, fabric }),
    set: (name, ...values) => steering[name](...values),
    isOpen: () => !phone.splash || phone.state !== 'active',
    gestures: worklets.makeGestures,
    loadAll: bundle.loadAll,
    /** What the system keeps in its safe for the app. */
    keepSecrets(secrets) {
      for (const [key, value] of Object.entries(secrets))
        expo.modules.ExpoSecureStore.setValueWithKeySync(value, key, {});
    },
  };
}
