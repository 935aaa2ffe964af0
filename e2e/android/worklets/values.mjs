// Values travel between the two runtimes as copies, so what a worklet has not taken along fails here
// as it does on the phone.
import { state } from '../state.mjs';

/** What a reference stands for: `to(runtime)` makes its copy there. */
export function partOf(ref) {
  if (ref === undefined) return { to: () => undefined };
  const part = state.get(ref);
  if (!part?.to) throw new Error('[Worklets] expected the object to be a Serializable');
  return part;
}
export const copyIn = (runtime, ref) => partOf(ref).to(runtime);

function objectOf(source, stateSource) {
  const fields = [];
  // Each value has to be a reference or undefined already, so anything else throws as the object
  // is packed, and not when it is copied.
  for (const key in source) fields.push([key, partOf(source[key])]);
  const isObject = stateSource && typeof stateSource === 'object';
  // What `state` knows of the source goes along with each copy, so that it is still found from
  // there. `stateSource` comes before the object itself.
  const native = (isObject && state.get(stateSource)) || state.get(source);
  return (runtime) => {
    const object = runtime.object();
    for (const [key, part] of fields) object[key] = part.to(runtime);
    if (native) state.set(object, native);
    return object;
  };
}
function arrayOf(array) {
  // Spreading takes sets as well as arrays, which `createSerializableSet` relies on.
  const list = [...array].map(partOf);
  return (runtime) => {
    const copy = runtime.array();
    for (const part of list) copy.push(part.to(runtime));
    return copy;
  };
}

/** The functions that make references, for the runtime `home`. Not all that the library knows are needed. */
export function createSerializables(home, runtimes) {
  /** JavaScript holds references without seeing into them. */
  const ref = (to) => {
    const object = home.object();
    object.__serializableRef = true;
    state.set(object, { to });
    return object;
  };
  // The value itself goes to either runtime uncopied, and that holds for host objects too.
  const plain = (value) => ref(() => value);
  return {
    createSerializableString: plain,
    createSerializableNumber: plain,
    createSerializableBoolean: plain,
    createSerializableBigInt: plain,
    createSerializableUndefined: () => plain(undefined),
    createSerializableNull: () => plain(null),
    createSerializableHostObject: plain,
    createSerializableObject: (object, retain, source) => ref(objectOf(object, source)),
    createSerializableArray: (array) => ref(arrayOf(array)),
    createSerializableSet(values) {
      const valuesIn = arrayOf(values);
      return ref((runtime) => runtime.make('Set', valuesIn(runtime)));
    },
    createSerializableRegExp: (source, flags) =>
      ref((runtime) => runtime.make('RegExp', source, flags)),
    createSerializableInitializer(object) {
      const make = objectOf(object);
      // One handle for each runtime, made at the first copy there and given again at later ones.
      // Asking with `has` keeps even a handle that is undefined.
      const made = new Map();
      return ref((runtime) => {
        if (!made.has(runtime))
          made.set(runtime, runtime.global.__valueUnpacker(make(runtime), 'Handle'));
        return made.get(runtime);
      });
    },
    createSerializableWorklet(object) {
      const make = objectOf(object);
      // Unlike an initializer, a worklet is unpacked anew for each copy.
      return ref((runtime) => runtime.global.__valueUnpacker(make(runtime), 'Worklet'));
    },
    createSerializableNonWorkletFunction(fun, name) {
      const to = (runtime) => {
        if (runtime === home) return fun;
        const guard = runtime.global.__remoteFunctionUnpacker(name);
        // Lets the guard find its way home: when `scheduleOnRN` gets it in the second runtime, it
        // passes for a reference, and `to(rn)` answers `fun` itself if `rn` is its home.
        state.set(guard, { to });
        return guard;
      };
      return ref(to);
    },
    createSerializableLEGACY: (value, source) =>
      ref(Array.isArray(value) ? arrayOf(value) : objectOf(value, source)),
    /** One value, which lives in its host's runtime. */
    createShareable(hostId, initial, now, decorate) {
      const host = runtimes.get(hostId);
      let value;
      return ref((runtime) => {
        if (runtime !== host) throw new Error('Here no other runtime looks at a shareable');
        // Made when the host first asks and kept from then on, so later copies give the same value
        // and `initial` is not read again, unless the unpacker answers null or undefined.
        value ??= host.global.__shareableHostUnpacker(
          copyIn(host, initial),
          copyIn(host, decorate),
        );
        return value;
      });
    },
  };
}
