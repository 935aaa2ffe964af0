import { useSyncExternalStore } from 'react';

import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';

const MINUTE = 60_000;

/** One timer serves them all: a long list has many. */
const views = new Set<() => void>();
const tellAll = () => views.forEach((tell) => tell());
let cancel = () => {};

/** Until the next minute on the clock, so that days begin at midnight. */
function wait(): void {
  cancel = clock.after(MINUTE - (clock.now() % MINUTE), () => {
    wait();
    tellAll();
  });
}
// The phone has slept.
appState.onChange((active) => active && tellAll());

function follow(tell: () => void): () => void {
  if (!views.size) wait();
  views.add(tell);
  return () => {
    views.delete(tell);
    if (!views.size) cancel();
  };
}

/**
 * What `read` finds by the clock, for as long as a view is open. Read while drawing, it would stay what
 * it was at first.
 */
export const useNow = <T extends string | number | boolean | null>(read: () => T): T =>
  useSyncExternalStore(follow, read);
