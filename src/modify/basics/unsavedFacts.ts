import { failureOf, isGone } from '@/core/client/failure';
import { newWaiting } from '@/core/outbox/newWaiting';
import { outbox } from '@/core/outbox/outbox';
import type { Delivery, Waiting } from '@/core/outbox/outbox.types';
import { presentUser } from '@/core/outbox/presentUser';
import { createSender } from '@/core/outbox/sender';
import { storedValue } from '@/core/tools/stored';
import type { Trip } from '@/records/trip';
import { announcer } from '@/trips/edits/announcer';

import { saveTripBasics } from './saveTripBasics';
import { factsSaveBody, type TripFacts } from './tripFacts';

interface UnsavedFacts extends Waiting {
  tripId: number;
  facts: Partial<TripFacts>;
  /** The backend won't have them as they are: they wait for the traveller in the form. */
  isRefused?: boolean;
}

/** Trips as they are once their facts have arrived, also long after the form has sent them. */
export const savedFacts = announcer<{
  tripId: number;
  trip: Trip;
  facts: Partial<TripFacts>;
}>('TripFacts');

const factsOutbox = outbox<UnsavedFacts, Trip>({
  name: 'TripFacts',
  stored: storedValue<UnsavedFacts[]>({
    key: '@trip_facts_queue',
    read: (value) => (Array.isArray(value) ? (value as UnsavedFacts[]) : null),
  }),
  called: () => 'change',
  isDraft: ({ isRefused }) => !!isRefused,
  lane: ({ tripId }) => tripId,
  send: ({ tripId, facts }) => saveTripBasics(tripId, factsSaveBody(facts)),
  sent: async ({ tripId, facts }, trip) => void savedFacts.tell({ tripId, trip, facts }),
  refused: async (entry, error) =>
    isGone(failureOf(error)) ? [] : [{ ...entry, isRefused: true }],
});

export const factsSender = createSender([factsOutbox]);

/** From a phone without room. */
const sendUnstored = ({ tripId, facts }: UnsavedFacts): Promise<Delivery<Trip>> =>
  saveTripBasics(tripId, factsSaveBody(facts)).then(
    (trip) => {
      savedFacts.tell({ tripId, trip, facts });
      return { kind: 'sent', answer: trip };
    },
    (error: unknown) => ({ kind: 'refused', error }),
  );

/** What was written in the form of a trip and the backend doesn't have. It is sent also without the form. */
export const unsavedFacts = {
  async of(tripId: number): Promise<Partial<TripFacts> | undefined> {
    const entries = await factsOutbox.read().catch(() => []);
    return entries.find((one) => one.tripId === tripId && one.userId === presentUser())?.facts;
  },

  /** Together with what waits already. */
  async save(tripId: number, facts: Partial<TripFacts>): Promise<Delivery<Trip>> {
    const before = await unsavedFacts.of(tripId);
    const entry = { ...newWaiting(`facts ${tripId}`), tripId, facts: { ...before, ...facts } };
    const delivery = await factsOutbox.deliver(entry).catch(() => sendUnstored(entry));
    // It comes back when it is time for the next try.
    if (delivery.kind === 'waiting') void factsSender.flush();
    return delivery;
  },
};
