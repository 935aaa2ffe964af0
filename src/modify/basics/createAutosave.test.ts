/*
 * Checks when the autosaving form sends, what it sends and which status it shows, with a clock
 * that is moved by hand. Each send is kept as an open call, so a test decides when, in which order
 * and how it ends.
 */
import { clock } from '@/platform/clock/clock';

import { createAutosave } from './createAutosave';

/** Every call is answered by hand. */
function form() {
  const calls: { sent: object; answer: () => void; fail: (reason: string) => void }[] = [];
  const autosave = createAutosave(
    { name: 'Rome', adults: 2 },
    (sent) =>
      new Promise<void>((answer, fail) => calls.push({ sent, answer, fail: (why) => fail(why) })),
  );
  return { ...autosave, calls, sent: () => calls.map(({ sent }) => sent) };
}
/**
 * Moves no time, but lets the handlers of an answered promise run before the status is read.
 */
const settled = () => clock.advance(0);
const shown = ({ store }: ReturnType<typeof form>) => store.state.status;

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test('one save follows the last change, and none a change that was undone', async () => {
  const edited = form();
  edited.change({ name: 'Roma' });
  await clock.advance(1000);
  edited.change({ adults: 3 });
  // The second change started the 1500 ms anew, so 2400 ms after the first one nothing has gone
  // out. The next 100 ms complete the wait.
  await clock.advance(1400);
  expect(edited.sent()).toEqual([]);
  await clock.advance(100);
  expect(edited.sent()).toEqual([{ name: 'Roma', adults: 3 }]);
  edited.calls[0].answer();
  await settled();
  expect(shown(edited)).toBe('saved');
  await clock.advance(2000);
  expect(shown(edited)).toBe('idle');

  edited.change({ name: 'R' });
  // By the time the wait ends the value reads the same as the one last sent, so no second call is
  // made.
  edited.change({ name: 'Roma' });
  await clock.advance(5000);
  expect(edited.sent()).toHaveLength(1);
});

test('what changes while a save is on its way is saved after it, and has the last word', async () => {
  const edited = form();
  edited.change({ name: 'Roma' });
  edited.save();
  edited.change({ name: 'Romania' });
  edited.save();
  expect(edited.sent()).toEqual([
    { name: 'Roma', adults: 2 },
    { name: 'Romania', adults: 2 },
  ]);
  // The newer save fails before the older one is answered. That late success no longer belongs to
  // the newest save, so it must not turn the error into "saved".
  edited.calls[1].fail('lost');
  edited.calls[0].answer();
  await clock.advance(3000);
  expect(shown(edited)).toBe('error');
});

test('a failure stays until the next try, which sends all that was written', async () => {
  const edited = form();
  edited.change({ name: 'Roma' });
  edited.save();
  edited.calls[0].answer();
  await settled();
  edited.change({ name: 'Romania' });
  edited.save();
  edited.calls[1].fail('lost');
  // Longer than "saved" of the save before would have stood.
  await clock.advance(3000);
  expect(edited.store.state).toMatchObject({
    status: 'error',
    failure: 'lost',
    value: { name: 'Romania' },
  });
  // Back to what was saved last: whether the lost save has arrived nobody knows.
  edited.change({ name: 'Roma' });
  // After a failure nothing counts as told, so even the value that was confirmed before is sent
  // again.
  edited.save();
  expect(edited.sent().at(-1)).toEqual({ name: 'Roma', adults: 2 });
});
