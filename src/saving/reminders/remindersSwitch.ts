/*
 * Keeps the reminder switch in memory, backed by a stored value that is read once, at first need.
 * Asking and setting both wait for that one load, and a mounted component starts it too.
 */
import { useEffect } from 'react';

import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { useStore } from '@/core/tools/useStore';

const stored = storedValue<boolean>({
  key: 'trip_readiness_reminders_enabled',
  read: (value) => value !== false,
});
/** On until the traveller has said no. */
const store = createStateStore({ on: true }, { name: 'RemindersSwitch' });
let loading: Promise<void> | null = null;

async function load(): Promise<void> {
  // A read that fails counts as no answer and leaves the switch on.
  if ((await stored.get().catch(() => null)) === false) store.setState({ on: false });
}

/** Whether the traveller wants to be reminded of trips that are not ready. */
export async function areRemindersEnabled(): Promise<boolean> {
  await (loading ??= load());
  return store.state.on;
}

export async function setRemindersEnabled(on: boolean): Promise<void> {
  // The load has to end first: a stored `false` that arrived late would undo a new `true`.
  await areRemindersEnabled();
  store.setState({ on });
  await stored
    .set(on)
    .catch((error) => console.warn('[TripReadiness] The switch could not be stored:', error));
}

export const subscribeToRemindersEnabled = store.subscribeVoid;

export function useRemindersEnabled(): boolean {
  useEffect(() => void areRemindersEnabled(), []);
  return useStore(store).on;
}
