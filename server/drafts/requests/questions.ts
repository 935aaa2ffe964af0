import type { TripWords } from '../../planner/words/tripWords';
import type { Ask } from '../orders/order';

const capital = "\\p{Lu}[\\p{L}'’-]*";
/** "Baths of Caracalla", "Museo del Prado" */
const names = new RegExp(
  `${capital}(?: (?:(?:of|the|de|del|della|di|du|la|le) )*${capital})*`,
  'gu',
);

/** A name as it was written, of which only a word wasn't understood. */
function nameAround(message: string, word: string): string | null {
  const text = message.replace(/^[^:]* with: ?/, '');
  // A sentence begins with a capital as well: "Add the Baths of Caracalla", "Photography please".
  const [first = ''] = text.split(' ');
  const rest = first === word ? text : text.slice(first.length);
  const found = rest.match(names)?.find((name) => name.split(' ').includes(word)) ?? null;
  return found === first ? null : found;
}

/** The question that is open, in the traveller's language. */
export function question(ask: Ask, message: string, words: TripWords): string {
  switch (ask.about) {
    case 'word': {
      const name = nameAround(message, ask.said);
      return name?.includes(' ')
        ? words.say('unknown_name', { name })
        : words.say('unknown_word', { word: ask.said });
    }
    case 'which': {
      const places = ask.of.map(({ place, day }) =>
        words.say('place_on_day', { place: place.name, day: day + 1 }),
      );
      return words.say('ask_which', { places: words.list(places) });
    }
    case 'day':
      return words.say('which_day', {});
    case 'when':
      return words.say('ask_when', {});
    case 'what':
      return words.say('which_stop', {});
  }
}
