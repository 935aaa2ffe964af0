type Listener<S> = (state: S) => void;

const copy = <S>(value: S): S => {
  if (Array.isArray(value)) return [...value] as S;
  return value !== null && typeof value === 'object' ? { ...value } : value;
};

/**
 * The state of one service. Screens follow it through an accessor with `useStore`.
 * A service may also change fields in place and then call `notify`.
 */
export function createStateStore<S>(initial: S | (() => S), { name = 'StateStore' } = {}) {
  const begin = () => (typeof initial === 'function' ? (initial as () => S)() : copy(initial));
  const listeners = new Set<Listener<S>>();
  let state = begin();
  let delivered = false;

  function put(next: S): void {
    state = next;
    delivered = false;
  }

  function notify(): void {
    // Screens see a change only in a new object.
    if (delivered) state = copy(state);
    delivered = true;
    const told = state;
    for (const listener of [...listeners]) {
      try {
        listener(told);
      } catch (error) {
        console.error(`[${name}] state listener threw:`, error);
      }
    }
  }

  function subscribe(listener: Listener<S>): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  }

  return {
    get state(): S {
      return state;
    },
    /** Tells nobody. */
    set state(next: S) {
      put(next);
    },
    getState: () => state,
    /** Lays the given fields over the state. */
    setState(change: Partial<S>): void {
      put({ ...state, ...change });
      notify();
    },
    replaceState(next: S): void {
      put(next);
      notify();
    },
    notify,
    /** Answers what removes the listener. */
    subscribe,
    subscribeVoid: (listener: () => void) => subscribe(() => listener()),
    listenerCount: () => listeners.size,
    /** Back to the beginning, without listeners. */
    _reset(): void {
      listeners.clear();
      put(begin());
    },
  };
}

export type StateStore<S> = ReturnType<typeof createStateStore<S>>;
