/*
 * Checks how status questions are shared and paced and when waiting ends, with scripted answers
 * and a clock that is moved by hand. Listeners left over from a test have to be stopped, since the
 * lines they join live in a map of the whole module.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';

import { followTripStatus, whenPlanned } from './tripStatus';

const STATUS = 'GET /trips/1/status';
const going = [200, { state: 'planning' }] as const;
const planned = [200, { state: 'planned' }] as const;

const open: (() => void)[] = [];
// Stopping twice does no harm, as a listener that has already left is ignored.
afterEach(() => open.splice(0).forEach((stop) => stop()));

/** What somebody hears who wants to know every `pace` milliseconds. */
function listen(pace: number, heard: unknown[] = []) {
  const onStatus = ({ name, state }: { name?: string | null; state?: string }) =>
    void heard.push(name ?? state);
  const stop = followTripStatus({ tripId: 1 }, { pace, onStatus });
  open.push(stop);
  return { heard, stop };
}

const refused = { state: 'plan_failed', error_code: 'trip_limit_reached' };
// Four lost answers in a row end the waiting. In the first row three are lost, 'planning' sets the
// count back to 0, one more is lost and the sixth answer is 'planned'. A 404 or a failed plan ends
// it at once.
test.each([
  [[[503], 'lost', [503], going, [503], planned], 6, { state: 'planned' }],
  [[[503], [503], [503], [503], planned], 4, { status: 503 }],
  [[going, [404], planned], 2, { status: 404 }],
  [[going, [200, refused], planned], 2, { error_code: 'trip_limit_reached' }],
])('waits for a trip through %j', async (answers, count, outcome) => {
  const { names } = scriptBackend({ [STATUS]: answers as never });
  const end = whenPlanned(1).catch((error: unknown) => error);
  await clock.advance(60_000);
  expect(await end).toMatchObject(outcome);
  expect(names()).toHaveLength(count);
});

test('one question serves all, as often as the quickest wants it, while somebody looks', async () => {
  const { names } = scriptBackend({ [STATUS]: going });
  const asked = async (ms: number) => {
    const before = names().length;
    await clock.advance(ms);
    return names().length - before;
  };
  const slow = listen(5000);
  expect(await asked(15_000)).toBe(3);
  const quick = listen(3000);
  expect(await asked(15_000)).toBe(5);
  // The slow listener hears the quick one's answers too: 3 alone and 5 together make 8.
  expect([slow.heard.length, quick.heard.length]).toEqual([8, 5]);
  quick.stop();
  expect(await asked(15_000)).toBe(3);

  setActive(false);
  expect(await asked(60_000)).toBe(0);
  setActive(true);
  // Coming to the front asks at once, and the next question follows one pace later.
  expect(await asked(0)).toBe(1);
  expect(await asked(5000)).toBe(1);
  slow.stop();
  expect(await asked(60_000)).toBe(0);
});

test('an answer that a newer one has overtaken tells nobody anything', async () => {
  let answerFirst = (_: readonly [number, unknown]) => {};
  const first = new Promise<readonly [number, unknown]>((done) => (answerFirst = done));
  scriptBackend({ [STATUS]: [first, [200, { name: 'second' }], [200, { name: 'third' }]] });
  const { heard } = listen(5000);
  // Questions go out at 5 and 10 seconds. The second is answered while the first still hangs, so
  // the first is dropped when it comes.
  await clock.advance(10_000);
  answerFirst([200, { name: 'first' }]);
  await clock.advance(5000);
  expect(heard).toEqual(['second', 'third']);
});
