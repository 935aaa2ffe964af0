import { clock } from '@/platform/clock/clock';
import { createStateStore } from './createStateStore';
import { whileCurrent } from './latest';
import { poll, type PollOptions } from './poll';

test('a store hands out a new object for every change, also for one made in place', () => {
  const seen: { n: number }[] = [];
  const error = jest.spyOn(console, 'error').mockImplementation();
  const store = createStateStore({ n: 0 }, { name: 'test' });
  store.subscribe(() => {
    throw new Error('a broken screen');
  });
  const forget = store.subscribe((state) => seen.push(state));
  store.setState({ n: 1 });
  store.state.n = 2;
  store.notify();
  forget();
  store.setState({ n: 3 });
  expect(seen).toEqual([{ n: 2 }, { n: 2 }]);
  expect(seen[0]).not.toBe(seen[1]);
  expect(error.mock.calls[0][0]).toBe('[test] state listener threw:');
  error.mockRestore();
});

test('an effect drops the answers that come after its end', async () => {
  const seen: string[] = [];
  const end = whileCurrent((isCurrent) => {
    const take = (answer: string) => void (isCurrent() && seen.push(answer));
    void clock.wait(1000).then(() => take('in time'));
    void clock.wait(3000).then(() => take('late'));
    return () => seen.push('end');
  });
  await clock.advance(2000);
  end();
  await clock.advance(2000);
  expect(seen).toEqual(['in time', 'end']);
});

describe('polling', () => {
  async function run(answers: (number | Error)[], options: Partial<PollOptions<number>> = {}) {
    const states: string[] = [];
    let asked = 0;
    const all: PollOptions<number> = {
      pollFn: async () => {
        const answer = answers[asked++] ?? 0;
        if (answer instanceof Error) throw answer;
        return answer;
      },
      shouldStop: (answer) => answer === 1,
      onError: () => states.push('error'),
      onMaxAttempts: () => states.push('limit'),
      ...options,
    };
    const stop = poll(
      1000,
      () => all,
      ({ isPolling, gaveUp }) => states.push(isPolling ? 'on' : gaveUp ? 'gave up' : 'off'),
    );
    await clock.advance(6500);
    stop();
    return { asked, states };
  }

  test.each([
    ['an answer says stop', [0, 1], {}, 2, ['on', 'off']],
    ['nobody stops it', [], {}, 6, ['on', 'off']],
    [
      'the limit is reached',
      [Error(), 0],
      { maxAttempts: 3 },
      3,
      ['on', 'error', 'gave up', 'limit'],
    ],
    ['the last try succeeds', [0, 0, 1], { maxAttempts: 3 }, 3, ['on', 'off']],
  ])('%s', async (_, answers, options, asked, states) => {
    expect(await run(answers, options)).toEqual({ asked, states });
  });

  test('a slow answer of the last try still counts', async () => {
    const slow = async () => {
      await clock.wait(2500);
      return 1;
    };
    expect((await run([], { pollFn: slow, maxAttempts: 2 })).states).toEqual(['on', 'off']);
  });
});
