import { useEffect, useState } from 'react';

import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { Trip } from '@/records/trip';

import { changedFacts, offeredFlights, type TripFacts, tripFactsOf } from './tripFacts';
import { savedFacts, unsavedFacts } from './unsavedFacts';

const AUTOSAVE_MS = 1500;
const SAVED_MS = 2000;

export interface TripFormState {
  value: TripFacts;
  /** "waiting": until there is a network. */
  status: 'idle' | 'saving' | 'saved' | 'waiting' | 'error';
  /** Why the last save has failed. */
  failure: unknown;
}

type Listener = (changed: Trip) => void;

function createTripForm(trip: Trip) {
  /** As the backend has it. */
  let known = trip;
  /** What it will have as soon as that has arrived. */
  let told: Partial<TripFacts> = {};
  /** Until they have gone along with a change: who empties a field then wants it empty. */
  let offersFlights = true;

  const offered = () => (offersFlights ? offeredFlights(known) : {});
  const expected = (): TripFacts => ({ ...tripFactsOf(known), ...offered(), ...told });
  const store = createStateStore<TripFormState>(
    { value: expected(), status: 'idle', failure: null },
    { name: 'TripForm' },
  );
  const saves = latest();
  let saving: Promise<void> = Promise.resolve();
  let tell: Listener = () => {};
  let stopWaiting = () => {};
  let stopShowing = () => {};

  const written = () => changedFacts(expected(), store.state.value);

  function show(status: TripFormState['status'], failure: unknown = null): void {
    stopShowing();
    store.setState({ status, failure });
  }

  function change(fields: Partial<TripFacts>): void {
    store.setState({ value: { ...store.state.value, ...fields } });
    stopWaiting();
    stopWaiting = clock.after(AUTOSAVE_MS, () => void save());
  }

  async function send(): Promise<void> {
    const isNewest = saves.begin();
    show('saving');
    const end = await unsavedFacts.save(trip.id, told);
    if (end.kind === 'sent' || !isNewest()) return;
    const isOffline = end.kind === 'waiting' && !network.state().online;
    if (isOffline) show('waiting');
    else show('error', end.error);
  }

  /** Hands over what was written since the last time, or what has failed. */
  function save(): Promise<void> {
    stopWaiting();
    const { name, ...others } = written();
    // A trip can't do without a name: while the field is empty, it keeps the one it has.
    const news = name?.trim() ? { ...others, name } : others;
    if (Object.keys(news).length || ['error', 'waiting'].includes(store.state.status)) {
      told = { ...offered(), ...told, ...news };
      saving = send();
    }
    return saving;
  }

  /** Shows the trip as it is by now, together with what is written here and hasn't arrived. */
  function follow(now: Trip, arrived?: Partial<TripFacts>): void {
    const mine = written();
    known = now;
    if (arrived) {
      offersFlights = false;
      told = changedFacts(arrived, told);
    }
    store.setState({ value: { ...expected(), ...mine } });
  }

  void unsavedFacts.of(trip.id).then((left) => left && change({ ...left, ...written() }));
  return {
    store,
    change,
    save,
    follow,
    onSaved: (listener: Listener) => void (tell = listener),
    /** Until the answered function is called, also when the outbox has tried once more. */
    listen: () =>
      savedFacts.listen(({ tripId, trip: changed, facts }) => {
        if (tripId !== trip.id) return;
        follow({ ...known, ...changed }, facts);
        show('saved');
        stopShowing = clock.after(SAVED_MS, () => show('idle'));
        tell(changed);
      }),
  };
}

/** The facts of one trip while they are edited. They save themselves, at the latest when one leaves. */
export function useTripForm(trip: Trip, onSaved: Listener) {
  const [form] = useState(() => createTripForm(trip));
  useEffect(() => form.onSaved(onSaved));
  useEffect(() => form.follow(trip), [form, trip]);
  useEffect(() => {
    const stop = appState.onChange((active) => !active && void form.save());
    // The backend may refuse what has waited, and who looks on hears it.
    const stopNetwork = network.onChange(
      ({ online }) => online && form.store.state.status === 'waiting' && void form.save(),
    );
    const stopListening = form.listen();
    return () => {
      stop();
      stopNetwork();
      // The answer may come when the form is gone, and its screen still wants it.
      void form.save().finally(stopListening);
    };
  }, [form]);
  return { ...useStore(form.store), change: form.change, save: form.save };
}
