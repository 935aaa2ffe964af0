import { tripWords } from '../../planner/words/tripWords';
import type { Read } from '../orders/order';
import type { Spoken, Understood } from './message';
import { orElse } from './orElse';

const words = tripWords('en');
const read = (found: object) => ({ said: [], ...found }) as unknown as Read;
const answer = (reply: string, found: Read, result: object = { refused: reply }) =>
  ({ reply, days: [], result, said: { read: found, isDone: false } }) as unknown as Spoken;

const other = answer('Gone from day 1: Colosseum.', read({ orders: [] }), { changes: {} });
const asked = (about: string) => read({ ask: { about } });

test.each([
  // The guide has nothing like it, so it was hardly said: the next reading is carried out.
  ['done', words.say('no_such_table', {}), read({ orders: [] })],
  ['done', 'I don’t know a place of that name here: wont.', asked('word'), 'wont'],
  // It may be so, and may have been misheard: the next reading waits for a "yes".
  ['proposed', words.say('nothing_changed', {}), read({ orders: [] })],
  ['proposed', words.say('which_stop', {}), asked('what')],
  // These are true, whatever else could have been meant.
  ['left', 'The Louvre is closed on day 2.', read({ orders: [] })],
  ['left', 'I don’t know a place of that name here: Zorblat.', asked('word'), 'Zorblat'],
  ['left', 'Which one do you mean?', asked('which')],
])('another reading is %s after "%s"', (becomes, reply, found, name = undefined as never) => {
  const message = { found, name, words, text: 'x', language: 'en', wishes: [{}] };
  const first = answer(reply, found);
  const now = orElse(message as unknown as Understood, first, () => other);
  const isProposed = !!now.said?.open?.isSecond && now.reply.endsWith(other.reply);
  expect(now === other ? 'done' : now === first ? 'left' : isProposed && 'proposed').toBe(becomes);
});
