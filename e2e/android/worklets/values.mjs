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

/** JavaScript holds references without seeing into them. */
export function refIn(home, part) {
  const object = home.object();
  object.__serializableRef = true;
  state.set(object, part);
  return object;
}

function objectOf(source, stateSource) {
  const fields = [];
  for (const key in source) fields.push([key, partOf(source[key])]);
  const isObject = stateSource && typeof stateSource === 'object';
  const native = (isObject && state.get(stateSource)) || state.get(source);
  return (runtime) => {
    const object = runtime.object();
    for (const [key, part] of fields) object[key] = part.to(runtime);
    if (native) state.set(object, native);
    return object;
  };
}
function arrayOf(array) {
  const list = [...array].map(partOf);
  return (runtime) => {
    const copy = runtime.array();
    for (const part of list) copy.push(part.to(runtime));
    return copy;
  };
}

/** The functions that make references, for the runtime `home`. */
export function createSerializables(home, runtimes) {
  const ref = (make) => refIn(home, { to: make });
  const plain = (value) => ref(() => value);
  const worklet = (object) => {
    const make = objectOf(object);
    return ref((runtime) => runtime.global.__valueUnpacker(make(runtime), 'Worklet'));
  };
  const initializer = (object) => {
    const make = objectOf(object);
    const made = new Map();
    return ref((runtime) => {
      if (!made.has(runtime)) {
        made.set(runtime, runtime.global.__valueUnpacker(make(runtime), 'Handle'));
      }
      return made.get(runtime);
    });
  };
  return {
    createSerializableString: plain,
    createSerializableNumber: plain,
    createSerializableBoolean: plain,
    createSerializableBigInt: plain,
    createSerializableUndefined: () => plain(undefined),
    createSerializableNull: () => plain(null),
    createSerializableHostObject: plain,
    createSerializableObject: (object, retain, source) => ref(objectOf(object, source)),
    createSerializableTurboModuleLike: (props) => ref(objectOf(props)),
    createSerializableArray: (array) => ref(arrayOf(array)),
    createSerializableArrayBuffer: (buffer) => plain(buffer.slice(0)),
    createSerializableArrayBufferView(name, buffer, offset, length) {
      const kept = buffer.slice(0);
      return ref((runtime) => runtime.make(name, kept, offset, length));
    },
    createSerializableMap(keys, values) {
      const [keysIn, valuesIn] = [arrayOf(keys), arrayOf(values)];
      return ref((runtime) => {
        const copies = valuesIn(runtime);
        const entries = keysIn(runtime).map((key, at) => [key, copies[at]]);
        return runtime.make('Map', entries);
      });
    },
    createSerializableSet(values) {
      const valuesIn = arrayOf(values);
      return ref((runtime) => runtime.make('Set', valuesIn(runtime)));
    },
    createSerializableError: (name, message, stack) =>
      ref((runtime) => Object.assign(runtime.make('Error', message), { name, stack })),
    createSerializableRegExp: (source, flags) =>
      ref((runtime) => runtime.make('RegExp', source, flags)),
    createSerializableInitializer: initializer,
    createSerializableWorklet: worklet,
    createSerializableNonWorkletFunction(fun, name) {
      const part = {
        to(runtime) {
          if (runtime === home) return fun;
          const guard = runtime.global.__remoteFunctionUnpacker(name);
          state.set(guard, part);
          return guard;
        },
      };
      return refIn(home, part);
    },
    createSerializableLEGACY(value, source) {
      if (value.__workletHash !== undefined) return worklet(value);
      if (value.__init !== undefined) return initializer(value);
      return ref(Array.isArray(value) ? arrayOf(value) : objectOf(value, source));
    },
    createCustomSerializable(data, id) {
      const part = partOf(data);
      return ref((runtime) => runtime.global.__customSerializableUnpacker(part.to(runtime), id));
    },
    /** One value, which lives in its host's runtime. */
    createShareable(hostId, initial, now, decorateHost, decorateGuest) {
      const host = runtimes.get(hostId);
      if (!host) {
        throw new Error(`[Worklets] createShareable: no worklet runtime found for id ${hostId}`);
      }
      let value;
      const atHome = () =>
        (value ??= host.global.__shareableHostUnpacker(
          copyIn(host, initial),
          copyIn(host, decorateHost),
        ));
      const part = {
        to(runtime) {
          if (runtime === host) return atHome();
          const decorate = copyIn(runtime, decorateGuest);
          return runtime.global.__shareableGuestUnpacker(hostId, refIn(runtime, part), decorate);
        },
      };
      if (now) atHome();
      return refIn(home, part);
    },
  };
}
