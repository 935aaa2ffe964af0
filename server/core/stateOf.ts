import type { Backend } from './backend';

const all: ((backend: Backend) => unknown)[] = [];

/** What a topic keeps: `pinsOf = stateOf(openPins)`, then `pinsOf(backend)` wherever it is needed. */
export function stateOf<State>(open: (backend: Backend) => State) {
  const states = new WeakMap<Backend, State>();
  const of = (backend: Backend): State => {
    if (!states.has(backend)) states.set(backend, open(backend));
    return states.get(backend)!;
  };
  all.push(of);
  return of;
}

/** Before the first call: tables that are made inside a transaction would go when it fails. */
export const openStates = (backend: Backend) => all.forEach((of) => of(backend));
