import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { followDatePrices, type KnownPrices, MOST_POLLS, POLL_MS } from './datePrices';

const PATH = '/flights/date_prices';
const prices = (status: string, complete: boolean) =>
  [200, { dates: [{ date: '2027-03-05', status }], complete }] as const;

/** Each answer needs a few turns until it has been read. */
async function polls(count: number) {
  for (let i = 0; i < count; i++) {
    for (let turn = 0; turn < 5; turn++) await clock.advance(0);
    await clock.advance(POLL_MS);
  }
}

function follow() {
  const told: KnownPrices[] = [];
  const end = followDatePrices(PATH, (known) => told.push(known));
  return { end, statuses: () => told.map(({ dates }) => dates?.[0].status), told };
}

test('asks until all is known, and a slow answer brings nothing back', async () => {
  let answerLate = (_: ReturnType<typeof prices>) => {};
  const late = new Promise<ReturnType<typeof prices>>((done) => (answerLate = done));
  const { calls } = scriptBackend({
    [`GET ${PATH}`]: ['lost', late, prices('pending', false), prices('ready', true)],
  });
  const { statuses } = follow();
  await polls(5);
  answerLate(prices('pending', false));
  await polls(5);
  expect(statuses()).toEqual(['pending', 'ready']);
  expect(calls).toHaveLength(4);
});

test('gives up after a while, takes what still comes, and asks no more for a search that is left', async () => {
  let answerLate = (_: unknown) => {};
  const late = new Promise<readonly [200, unknown]>((done) => (answerLate = done as never));
  const pending = prices('pending', false);
  const { calls } = scriptBackend({
    [`GET ${PATH}`]: [...Array<typeof pending>(MOST_POLLS - 1).fill(pending), late, pending],
  });
  const { told, end } = follow();
  await polls(MOST_POLLS + 2);
  expect(calls).toHaveLength(1 + MOST_POLLS);
  expect(told.at(-1)!.gaveUp).toBe(true);
  answerLate([200, { dates: [{ price: null }, { price: '90' }], complete: false }]);
  await polls(1);
  expect(told.at(-1)).toEqual({ dates: [{ price: undefined }, { price: 90 }], gaveUp: true });
  end();
  follow().end();
  await polls(5);
  expect(calls).toHaveLength(2 + MOST_POLLS);
});

test('a refusal is taken for an answer: nobody waits for prices that don’t come', async () => {
  const { calls } = scriptBackend({ [`GET ${PATH}`]: [422, { error: 'No such town' }] });
  const { told } = follow();
  await polls(3);
  expect([told, calls.length]).toEqual([[{ dates: null, gaveUp: true }], 1]);
});
