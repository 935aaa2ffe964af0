// The second JavaScript runtime, where worklets follow fingers and move what is on the screen.
import vm from 'node:vm';
import { words } from '../words.mjs';
import { stepsOf } from './gestures.mjs';
import { copyIn, createSerializables, partOf } from './values.mjs';

/** Node's engine has these, and the phone's not. */
const LEAVE = ['WebAssembly', 'SharedArrayBuffer', 'Atomics'];
/** What worklets can send from the second runtime. */
const READY = words(`
  String Number Boolean BigInt Undefined Null HostObject Array Object Worklet Initializer
`);

/**
 * Has to be called before the bundle runs, which needs the modules that are added to
 * `behaviours.turbo` here. The native side exists by then, but turbo.mjs looks behaviours up
 * through a function, so late ones count.
 */
export function createWorklets({
  behaviours,
  emit,
  fabric,
  guarded,
  nextFrame,
  phone,
  tell,
  timers,
}) {
  const context = vm.createContext({});
  const inside = (code) => vm.runInContext(code, context);
  for (const name of LEAVE) inside(`delete globalThis.${name}`);
  /** What is made with these belongs to the runtime. */
  const toolsOf = (run) => ({
    global: run('globalThis'),
    object: run('() => ({})'),
    array: run('() => []'),
    make: run('(name, ...args) => new globalThis[name](...args)'),
  });
  // Objects made by `ui` have the prototypes of its own context, so that `instanceof` holds within
  // worklets. Literals written here would belong to the app's runtime.
  const [rn, ui] = [toolsOf((code) => vm.runInThisContext(code)), toolsOf(inside)];
  const runtimes = new Map([
    [1, rn],
    [2, ui],
  ]);
  // Uses the phone's timers, so that `advance` runs this work in its turn. The guard inside
  // catches first, so a crash is told with `where` and not just as 'timer'.
  const soon = (fn, where) => void timers.setTimeout(guarded(fn, where), 0);

  /** What the worklets' JavaScript finds on its native side, in either runtime. */
  function moduleFor(home) {
    return {
      ...createSerializables(home, runtimes),
      // Of six codes, those at 0 and 3 run. The line break before the bracket keeps a comment at a
      // code's end from swallowing it.
      loadUnpackers(...codes) {
        // Each comes with its place and its source map.
        for (let at = 0; at < codes.length; at += 3) inside(`(${codes[at]}\n)()`);
      },
      registerCustomSerializable(determine, pack) {
        ui.global.__customSerializationRegistry?.push({
          determine: copyIn(ui, determine),
          pack: copyIn(ui, pack),
        });
      },
      scheduleOnUI: (worklets) =>
        soon(() => {
          // They are copied only when their turn comes, under the guard. One that throws ends the
          // batch: neither the worklets after it nor the microtasks run.
          for (const worklet of copyIn(ui, worklets)) worklet();
          ui.global.__callMicrotasks?.();
        }, 'worklet'),
      scheduleOnRN(fun, args) {
        // Looked up at once, so that a function without a reference throws where it is scheduled,
        // and not later in a timer.
        const part = partOf(fun);
        soon(() => part.to(rn)(...(copyIn(rn, args) ?? [])), 'scheduleOnRN');
      },
      // The worklet has run when this returns. Its result has to be a reference or undefined, as
      // `copyIn` refuses anything else.
      runOnUISync: (worklet) => copyIn(home, copyIn(ui, worklet)()),
      runOnRuntimeSyncWithId: (id, worklet) => copyIn(home, copyIn(runtimes.get(id), worklet)()),
      reportFatalErrorOnJS: (message, stack) => tell('CRASH', `worklet: ${message}\n${stack}`),
      setDynamicFeatureFlag() {},
      getUIRuntimeHolder: () => ({}),
      getUISchedulerHolder: () => ({}),
    };
  }

  const forUi = moduleFor(ui);
  const ready = READY.map((name) => [
    `_createSerializable${name}`,
    forUi[`createSerializable${name}`],
  ]);
  Object.assign(ui.global, Object.fromEntries(ready), {
    global: ui.global,
    __RUNTIME_KIND: 2,
    __RUNTIME_NAME: 'UI',
    _WORKLET: true,
    __DEV__: false,
    __workletsModuleProxy: forUi,
    _log: (...args) => tell('worklet', args.join(' ')),
    _toString: String,
    performance: { now: phone.now },
    _getAnimationTimestamp: phone.now,
    _scheduleTimeoutCallback: (delay, id) =>
      void timers.setTimeout(() => ui.global.__runTimeoutCallback(id), delay),
    __nativeRequestAnimationFrame: nextFrame,
    _updateProps(operations) {
      for (const { shadowNodeWrapper, updates } of operations ?? []) {
        fabric.animate(shadowNodeWrapper, updates);
      }
    },
    _dispatchCommand: fabric.manager.dispatchCommand,
    _maybeFlushUIUpdatesQueue() {},
  });

  const gestures = new Map();
  const handlers = new Map();
  let lastHandler = 0;
  const reanimated = {
    getStaticFeatureFlag: () => false,
    registerEventHandler(handler, name, tag) {
      lastHandler += 1;
      // Copied once and not at each event, so what the worklet keeps in its closure lasts from one
      // event to the next.
      handlers.set(lastHandler, { run: copyIn(ui, handler), name, tag });
      return lastHandler;
    },
    unregisterEventHandler: (id) => void handlers.delete(id),
  };
  Object.assign(behaviours.turbo, {
    WorkletsModule: {
      installTurboModule() {
        Object.assign(globalThis, {
          __RUNTIME_KIND: 1,
          __RUNTIME_NAME: 'RN',
          _WORKLET: false,
          _WORKLETS_VERSION_CPP: phone.versions['react-native-worklets'].version,
          __workletsModuleProxy: moduleFor(rn),
        });
        return true;
      },
      start() {},
    },
    ReanimatedModule: {
      installTurboModule() {
        Object.assign(globalThis, {
          _REANIMATED_VERSION_CPP: phone.versions['react-native-reanimated'].version,
          _REANIMATED_IS_REDUCED_MOTION: false,
          // The rest only draws.
          __reanimatedModuleProxy: new Proxy(reanimated, {
            // A name that `reanimated` lacks gives a function that answers undefined, so looking
            // for a method finds one in any case.
            get: (target, name) => target[name] ?? (() => {}),
          }),
        });
        return true;
      },
    },
    RNGestureHandlerModule: {
      install: () => true,
      createGestureHandler: (kind, id) => void gestures.set(id, { kind }),
      // An unknown `id` is passed over: the fields land on an object that is dropped.
      attachGestureHandler(id, tag, action) {
        Object.assign(gestures.get(id) ?? {}, { tag, action });
      },
      dropGestureHandler: (id) => void gestures.delete(id),
    },
  });
  /** Events that worklets hear before JavaScript does. */
  function hear(tag, name, payload) {
    // A copy of the list, since a worklet may register or drop handlers as it runs. One dropped on
    // the way still hears this event.
    for (const one of [...handlers.values()]) {
      if (one.name !== name || one.tag !== tag) continue;
      const event = Object.assign(ui.object(), payload, { eventName: name });
      guarded(one.run, `worklet of ${name}`)(phone.now(), event);
    }
  }
  return {
    /**
     * Makes every gesture that something on the screen waits for, from its first touch to its end.
     * Answers how many there were.
     */
    makeGestures() {
      // A gesture has no tag until it is attached, and so no view to aim at.
      const awaited = [...gestures].filter(([, { tag }]) => tag);
      for (const [id, { kind, tag, action }] of awaited) {
        tell('gesture', kind);
        for (const [name, payload] of stepsOf(kind, id, tag)) {
          // Those that worklets hear don't reach JavaScript.
          if (action === 1) hear(tag, name, payload);
          else emit(name, payload);
        }
      }
      // Counts gestures, not their steps. What went through `emit` is only queued by now, and
      // reaches JavaScript after this has returned.
      return awaited.length;
    },
  };
}
