import { failureOf } from '@/core/client/failure';
import { newWaiting } from '@/core/outbox/newWaiting';
import { outbox } from '@/core/outbox/outbox';
import type { Waiting } from '@/core/outbox/outbox.types';
import { presentUser } from '@/core/outbox/presentUser';
import { createSender } from '@/core/outbox/sender';
import { isRefusal } from '@/core/outbox/sendingRules';
import { storedValue } from '@/core/tools/stored';
import { randomUUID } from '@/platform/storage/uuid';

import { saveTripBasics } from './saveTripBasics';
import { factsSaveBody, type TripFacts } from './tripFacts';

interface UnsavedFacts extends Waiting {
  tripId: number;
  facts: Partial<TripFacts>;
  /** The backend won't have them as they are: they wait for the traveller in the form. */
  isRefused?: boolean;
}

/** While a trip is being polished, nothing of it can be changed. */
const LOCKED = 423;

const factsOutbox = outbox<UnsavedFacts>({
  name: 'TripFacts',
  stored: storedValue<UnsavedFacts[]>({
    key: '@trip_facts_queue',
    read: (value) => (Array.isArray(value) ? (value as UnsavedFacts[]) : null),
  }),
  called: () => 'change',
  isDraft: ({ isRefused }) => !!isRefused,
  lane: ({ tripId }) => tripId,
  send: ({ tripId, facts }) => saveTripBasics(tripId, factsSaveBody(facts)),
  isRefusal: (error) => isRefusal(error) && failureOf(error).status !== LOCKED,
  refused: async (entry) => [{ ...entry, isRefused: true }],
});

export const factsSender = createSender([factsOutbox]);

const isOf = (tripId: number) => (entry: UnsavedFacts) =>
  entry.tripId === tripId && entry.userId === presentUser();

/** Without room on the phone, it lasts as long as the form. */
const attempt = (change: Promise<void>): void =>
  void change.catch((error) => console.warn('[TripFacts] What was written is not kept:', error));

/** What was written in the form of a trip and may not be saved yet. It is sent also without the form. */
export const unsavedFacts = {
  async of(tripId: number): Promise<Partial<TripFacts> | undefined> {
    const entries = await factsOutbox.read().catch(() => []);
    return entries.find(isOf(tripId))?.facts;
  },
  /** In place of what was kept before. Answers what to call once it is saved. */
  keep(tripId: number, facts: Partial<TripFacts>): () => void {
    const entry = { ...newWaiting(randomUUID()), tripId, facts };
    const isBefore = isOf(tripId);
    attempt(
      factsOutbox.change((entries) => [
        [...entries.filter((one) => !isBefore(one)), entry],
        undefined,
      ]),
    );
    return () => attempt(factsOutbox.discard(({ client_key }) => client_key === entry.client_key));
  },
};
