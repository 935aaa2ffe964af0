import { useSyncExternalStore } from 'react';

interface Followed<S> {
  subscribe: (listener: () => void) => () => void;
  getState: () => S;
}

/**
 * Follows a service's state, or what `select` takes of it. That has to be the same object as long as
 * nothing has changed.
 */
export function useStore<S>(store: Followed<S>): S;
export function useStore<S, T>(store: Followed<S>, select: (state: S) => T): T;
export function useStore<S>(store: Followed<S>, select?: (state: S) => unknown): unknown {
  return useSyncExternalStore(store.subscribe, () =>
    select ? select(store.getState()) : store.getState(),
  );
}
