import type { TextKey } from '../../planner/words/tripWords';
import { isDone } from '../doing/isDone';
import type { Read } from '../orders/order';
import { says } from '../orders/token';
import { refusal } from './replies/answered';
import type { Spoken, Understood } from './message';
import { isOnlyAsked } from './remarks/remarks';

/** The guide has nothing of what was understood: there, another reading is more often right than that. */
const nowhere: TextKey[] = ['none_of_kind', 'no_other_then', 'no_such_table'];

/** Whether what was understood is nowhere to be found, so that it was hardly said. */
function isNowhere({ found, name, words }: Understood, { reply }: Spoken): boolean {
  if (!('ask' in found)) return nowhere.some((key) => reply === words.say(key, {}));
  const { about } = found.ask;
  // "That's another museum! Something outdoors" asks for none of them.
  if (about === 'which') return says(found.said.flat(), 'not', 'more');
  // "wont" is no place, and "Zorblat" may be one.
  return about === 'word' && /^\p{Ll}/u.test(name ?? '');
}

/** "We have to be done by three", "dinner at seven", "not on Saturday": that is true of many days as they are, whatever else it could have meant. */
const isOfHours = (read: Read): boolean =>
  'orders' in read &&
  read.orders.length > 0 &&
  read.orders.every(
    (order) =>
      order.do === 'day' ||
      order.do === 'free' ||
      (order.do === 'put' && (order.when?.at !== undefined || !!order.days?.[1])),
  );

const isEaten = (read: Read, isLike: (like: string) => boolean): boolean =>
  'orders' in read && read.orders.some((order) => order.do === 'eat' && isLike(order.like));

/** "The kids would love the zoo on Thursday", where it is already: nobody asks for a second one. */
const isOneMore = ({ found }: Understood, { said }: Spoken): boolean => {
  const isFound = 'orders' in found && JSON.stringify(found.orders).includes('"place"');
  const isNew =
    !!said && 'orders' in said.read && !JSON.stringify(said.read.orders).includes('"place"');
  return isFound && isNew && !says(found.said.flat(), 'place');
};

const keysIn = (read?: Read): string[] =>
  JSON.stringify(read && 'orders' in read ? read.orders : []).match(/"key":"[^"]+"/g) ?? [];

/** "We have the Uffizi on Tuesday at nine", "the zoo in the morning", as planned: nobody who names that wants something else. */
const isOfOther = ({ found }: Understood, { said }: Spoken): boolean =>
  says(found.said.flat(), 'place', 'kind') &&
  keysIn(found).some((key) => !keysIn(said?.read).includes(key));

/**
 * The answer to a message of which nothing has come, or that to its next likely reading: that is done where the first was
 * about what isn't there, and proposed where it is so already or wasn't clear.
 */
export function orElse(message: Understood, first: Spoken, other: () => Spoken): Spoken {
  const { found, words, last, text, language, wishes, isSecond } = message;
  if (isSecond || wishes.length > 1 || isOnlyAsked(text, language) || 'changes' in first.result)
    return first;
  const isSame = isDone(first.reply, words);
  const isOpen = 'ask' in found && found.ask.about === 'what';
  const isLost = isNowhere(message, first);
  if ((!isSame && !isOpen && !isLost) || (isSame && isOfHours(found))) return first;
  const second = other();
  if (!('changes' in second.result) || !second.said) return first;
  if (isSame && (isOneMore(message, second) || isOfOther(message, second))) return first;
  // Just another table is no second Chinese one, and no rooftop bar.
  const isLess =
    'orders' in found &&
    !isEaten(found, (like) => like === 'other') &&
    isEaten(second.said.read, (like) => like === 'other');
  // "A sauna, the proper Korean kind" is nothing to eat.
  const isTable = () => true;
  const isOfTables = isEaten(found, isTable) || says(found.said.flat(), 'meal', 'tables');
  if (isLost) return isLess || (!isOfTables && isEaten(second.said.read, isTable)) ? first : second;
  const reply = [...(isSame ? [first.reply] : []), words.say('ask_meant', {}), second.reply];
  const open = {
    message: message.message,
    last: last && { ...last, open: undefined },
    isSecond: true,
  };
  return {
    ...refusal(reply.join('\n')),
    said: { ...second.said, ...first.said, read: second.said.read, isDone: false, open },
  };
}
