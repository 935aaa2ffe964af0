/*
 * Tests the outbox with its storage in a variable and a `send` whose outcome depends on the
 * entry's key or price. The first tests line up entries in one lane and check how a failing one
 * affects those behind it. The later ones use a coffee whose sending takes 200 ms, to check what
 * callers hear when it is written anew or taken back. The tests move the clock themselves, and so
 * decide what overlaps.
 */
import { clock } from '@/platform/clock/clock';

import { ApiError } from '../client/apiError';
import { session } from '../session/session';
import type { StoredValue } from '../tools/stored';
import { newWaiting } from './newWaiting';
import { outbox } from './outbox';
import type { Waiting } from './outbox.types';

/** Entries of one lane. The backend answers the one called "bad" with `status`, and takes all others. */
function oneLane(...keys: string[]) {
  // Has to come before the entries are made, since `newWaiting` marks them with the present user.
  session.store.setState({ user: { id: 1 } });
  jest.spyOn(console, 'warn').mockImplementation();
  let entries: Waiting[] | null = keys.map(newWaiting);
  const stored: StoredValue<Waiting[]> = {
    get: async () => entries,
    set: async (next) => void (entries = next),
    remove: async () => void (entries = null),
  };
  // `status` can be changed between rounds. `tries` counts the requests for "bad" alone.
  const backend = { status: 500, tries: 0 };
  const { send, nextAttemptAt } = outbox<Waiting>({
    name: 'Test',
    stored,
    // All entries share a lane, so "later" stands behind "bad".
    lane: () => 'day',
    areApart: true,
    async send({ client_key }) {
      if (client_key !== 'bad') return;
      backend.tries++;
      throw new ApiError('', backend.status);
    },
  });
  return {
    send,
    nextAttemptAt,
    backend,
    left: () => entries?.map(({ client_key }) => client_key) ?? [],
  };
}

test('an entry that the backend never takes holds back the later ones for a while', async () => {
  const { send, backend, left } = oneLane('bad', 'later');
  const tryTimes = async (times: number) => {
    for (let i = 0; i < times; i++) {
      await send({ askedAt: clock.now() });
      await clock.advance(5000);
    }
  };
  // These are about the session, and about a trip that is being polished, but not about the entry.
  for (const status of [401, 423]) {
    backend.status = status;
    // Forty rounds with these statuses must not count against the entry, or the nine that follow
    // would be enough to let "later" pass.
    await tryTimes(20);
  }
  backend.status = 500;
  await tryTimes(9);
  expect(left()).toEqual(['bad', 'later']);
  // Nine rounds with status 500 still hold "later" back. Within five more it has gone out, while
  // "bad" itself stays.
  await tryTimes(5);
  expect(left()).toEqual(['bad']);
});

test('at the last chance an entry that fails takes no other down with it', async () => {
  const { send, backend, left } = oneLane('bad', 'later', 'last');
  await send({ last: true });
  // Both entries behind "bad" went out in the same round, and "bad" was tried just once.
  expect([left(), backend.tries]).toEqual([['bad'], 1]);
});

test('what waits behind an entry that rests wakes nobody before that', async () => {
  const { send, nextAttemptAt } = oneLane('bad', 'later');
  const next = clock.now() + 5000;
  await send();
  // "later" has a `nextAttemptAt` of 0 and would be due at once by itself. As it can't go before
  // "bad", the outbox has to name the time when "bad" may be tried again, at least 5000 ms on.
  expect(await nextAttemptAt()).toBeGreaterThanOrEqual(next);
});

interface Coffee extends Waiting {
  price: number;
}

/** The backend takes its time, and answers with the price. */
function coffees() {
  session.store.setState({ user: { id: 1 } });
  jest.spyOn(console, 'warn').mockImplementation();
  let entries: Coffee[] | null = null;
  return outbox<Coffee, number>({
    name: 'Test',
    stored: {
      get: async () => entries,
      set: async (next) => void (entries = next),
      remove: async () => void (entries = null),
    },
    called: () => 'expense',
    lane: () => 'day',
    // The price picks the outcome: 0 fails like a lost connection, a negative one is refused with
    // 422, and any other is taken.
    async send({ price }) {
      await clock.wait(200);
      if (!price) throw new TypeError('Network request failed');
      if (price < 0) throw new ApiError('A coffee has a price', 422);
      return price;
    },
    undo: async () => undefined,
  });
}
const coffee = (price: number): Coffee => ({ ...newWaiting('coffee'), price });

// The three prices make the first sending end as taken, lost and refused. None of these may reach
// the second caller.
test.each([5, 0, -1])(
  'who writes something anew while it is on its way hears what became of that, and not of %s',
  async (price) => {
    const box = coffees();
    // Waits 100 ms for a request that takes 200, so the first caller hears that it is still on its
    // way.
    const first = box.deliver(coffee(price), 100);
    await clock.advance(100);
    expect(await first).toEqual({ kind: 'sending' });
    const second = box.deliver(coffee(6));
    // The first request needs 100 ms more and the second 200, so 400 is enough for both, one after
    // the other.
    await clock.advance(400);
    expect(await second).toEqual({ kind: 'sent', answer: 6 });
  },
);

test('who takes back what may have arrived has something to send', async () => {
  const box = coffees();
  await box.put(coffee(0));
  expect(await box.unsent(1)).toEqual(['expense']);
  const sent = box.send();
  await clock.advance(200);
  await sent;
  await box.takeBack(() => true);
  // The backend may have taken the coffee although the connection failed, so taking it back leaves
  // a change to send in place of the expense.
  expect(await box.unsent(1)).toEqual(['change']);
});
