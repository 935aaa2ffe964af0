import { followedList } from '@/core/outbox/followedList';
import { createStateStore } from '@/core/tools/createStateStore';

import { keptEvents } from './keptEvents';
import type { WatchEvent } from './watchEvent';

type Kind = WatchEvent['kind'];

const KEYS = { sos: '@watch_over_me_sos_queue', check_in: '@watch_over_me_event_queue' } as const;

/** What this phone has to tell, and nobody has heard of yet. Null until it was read. */
export const waitingEvents = createStateStore<Record<Kind, WatchEvent[] | null>>(
  { sos: null, check_in: null },
  { name: 'waitingEvents' },
);

/** Views hand over the state that they follow. */
export const allWaiting = ({ sos, check_in } = waitingEvents.state): WatchEvent[] => [
  ...(sos ?? []),
  ...(check_in ?? []),
];

const listOf = (kind: Kind) =>
  followedList(
    keptEvents(KEYS[kind]),
    (events) => waitingEvents.setState({ [kind]: events }),
    () => !!waitingEvents.state[kind],
  );

/** As they are stored. */
export const storedEvents = { sos: listOf('sos'), check_in: listOf('check_in') };

export const readWaitingEvents = (): Promise<unknown> =>
  Promise.all(Object.values(storedEvents).map((list) => list.get()));
