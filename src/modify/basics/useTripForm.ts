import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { appState } from '@/platform/app/appState';
import type { Trip } from '@/records/trip';

import { createAutosave } from './createAutosave';
import { saveTripBasics } from './saveTripBasics';
import { changedFacts, factsSaveBody, tripFactsOf } from './tripFacts';
import { unsavedFacts } from './unsavedFacts';

type Listener = (changed: Trip) => void;

function createTripForm(trip: Trip) {
  let tell: Listener = () => {};
  let known = tripFactsOf(trip);
  const autosave = createAutosave(known, async (facts) => {
    const saved = unsavedFacts.keep(trip.id, changedFacts(known, facts));
    const changed = await saveTripBasics(trip.id, factsSaveBody(facts));
    saved();
    known = tripFactsOf({ ...trip, ...changed });
    tell(changed);
  });
  void unsavedFacts.of(trip.id).then((left) => {
    const written = changedFacts(known, autosave.store.state.value);
    if (left) autosave.change({ ...left, ...written });
  });
  return {
    ...autosave,
    onSaved: (listener: Listener) => void (tell = listener),
    /** A save sends all facts: those that nobody has changed here are as the trip has them by now. */
    follow(now: Trip): void {
      const written = changedFacts(known, autosave.store.state.value);
      known = tripFactsOf(now);
      autosave.take({ ...known, ...written });
    },
  };
}

/** The facts of one trip while they are edited. They save themselves, at the latest when one leaves. */
export function useTripForm(trip: Trip, onSaved: Listener) {
  const [form] = useState(() => createTripForm(trip));
  // An answer may come when the form is gone, and its screen still wants it.
  useEffect(() => form.onSaved(onSaved));
  useEffect(() => form.follow(trip), [form, trip]);
  useEffect(() => {
    const stop = appState.onChange((active) => !active && form.save());
    return () => {
      stop();
      form.save();
    };
  }, [form]);
  return { ...useStore(form.store), change: form.change, save: form.save };
}
