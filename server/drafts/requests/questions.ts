import { plainText } from '../../planner/words/plainText';
import type { TripWords } from '../../planner/words/tripWords';
import { isVague, says } from '../orders/asides';
import type { Ask, Read } from '../orders/order';
import { isStrange, isWhat, type Token } from '../orders/token';
import type { Plan } from '../plan';
import { placesAsked, whatsOf } from './asked';
import { placeElsewhere } from './guideAsked';
import { nameAlone, pieceWith } from './pieceWith';

interface Asked {
  message: string;
  plan: Plan;
  words: TripWords;
}

const leavingOut = ['drop', 'clear', 'no', 'not'];
/** What one does with places. */
const visiting = [...leavingOut, 'add', 'see', 'put', 'move', 'swap', 'turn'];
/** "10 to 12 May" names other dates, and nothing else. */
const dating = ['hour', 'date', 'trip', 'move', 'put'];

const isCalled = (token: Token) =>
  isStrange(token) || (/^kinds?$/.test(token.is) && token.case !== 'instead');

/** A strange word with those that belong to its name: "Baths of Caracalla", "Zorblat Museum". */
function nameAround(part: Token[], at: number): Token[] {
  let [from, to] = [at, at + 1];
  while (from > 0 && isCalled(part[from - 1]!) && !part[from]!.isThe && !part[from]!.isA) from -= 1;
  while (part[to] && isCalled(part[to]!) && !part[to]!.isThe && !part[to]!.isA) to += 1;
  return part.slice(from, to);
}

/** As the traveller has written it. */
function written(name: Token[], message: string): string {
  const said = name.map((token) => token.said);
  if (/\p{Script=Han}|\p{Script=Katakana}/u.test(said.join(''))) return said.join('');
  return nameAlone(pieceWith(said, message) ?? said.join(' '));
}

/** What is asked about a word that nobody understood: it may be the name of a place. */
function aboutWord(said: string, parts: Token[][], { message, words }: Asked): string {
  const isMeant = (token: Token) => isStrange(token) && token.said === plainText(said);
  const index = parts.findIndex((part) => part.some(isMeant));
  const part = parts[index] ?? [];
  const own = nameAround(part, part.findIndex(isMeant));
  const name = own.length ? written(own, message) : said;
  // "Remove the Albertina and the Zorblat"
  const isListed = part[0]?.is === 'and' && part.slice(1).every(isCalled);
  const told = isListed ? [...(parts[index - 1] ?? []), ...part] : part;
  const isProper = own.length > 1 || own[0]?.isThe || own[0]?.isA || /^\p{Lu}/u.test(name);
  const isAlone = !told.some((token) => isWhat(token) && !own.includes(token) && !token.case);
  const isDone = says(told, ...visiting) || told.some((token) => token.case === 'instead');
  const isPlace = isDone
    ? isProper || (isAlone && !says(told, 'put', 'move'))
    : own.length > 1 && /^[\p{Lu}\p{Lo}]/u.test(name);
  if (!own.length || !isPlace) return words.say('unknown_word', { word: own.length ? name : said });
  const unknown = words.say('unknown_name', { name });
  return says(told, ...leavingOut) ? unknown : `${unknown} ${words.say('add_by_hand', {})}`;
}

/** Whether a day is counted that the trip doesn't have: "swap days 2 and 9". */
function isBeyond(tokens: Token[], count: number): boolean {
  if (says(tokens, 'beyond')) return true;
  return tokens.some(({ is, value }, at) => {
    const hour = value as { at: number; isExact: boolean };
    const isDay = tokens[at - 1]?.is === 'and' && tokens[at - 2]?.by === 'day number';
    return is === 'hour' && !hour.isExact && hour.at / 60 > count && isDay;
  });
}

/** Why a day can't be meant: the trip has no such day, or no dates. */
function aboutDay(parts: Token[][], { plan, words }: Asked): string | null {
  const count = plan.days.length;
  const said = parts.flat();
  if (isBeyond(said, count)) return words.say('no_such_day', { count });
  if (!says(said, 'date')) return null;
  if (said.every(({ is }) => dating.includes(is))) return words.say('length_stays', { count });
  const [from, to] = [plan.days[0], plan.days.at(-1)].map((day) => day?.record.date);
  return from && to
    ? words.say('no_such_date', { from: words.date(from), to: words.date(to) })
    : words.say('no_dates_yet', {});
}

/** So many can be chosen from. */
const MOST = 8;

/** What to do with it isn't clear, but what is meant may be: a meal, a place, or one of some temples. */
function whatOfIt(tokens: Token[], { plan, words }: Asked): string | null {
  const named = tokens.filter((token) => whatsOf(token).length && !token.case);
  const days = tokens.find(({ is }) => is === 'days')?.value as number[] | undefined;
  const meal = named.find(({ is }) => is === 'meal' || is === 'tables');
  if (meal)
    return words.say(meal.value === 'lunch' ? 'which_lunch' : 'which_dinner', {
      day: (days?.[0] ?? 0) + 1,
    });
  const places = placesAsked({ tokens: named, plan }, days).flatMap(({ name, at }) =>
    at === undefined ? [] : { place: name, day: at + 1 },
  );
  if (!places.length || places.length > MOST) return null;
  return places.length === 1
    ? words.say('stands_on', places[0]!)
    : words.say('ask_which', {
        places: words.choice(places.map((one) => words.say('place_on_day', one))),
      });
}

/** The question that is open, or what keeps a request from being understood, in the traveller's language. */
export function question(ask: Ask, { said }: Pick<Read, 'said'>, asked: Asked): string {
  const { words } = asked;
  switch (ask.about) {
    case 'word':
      return (
        aboutDay(said, asked) ??
        placeElsewhere(asked.message, said.flat(), asked) ??
        aboutWord(ask.said, said, asked)
      );
    case 'which': {
      const places = ask.of.map(({ place, day }) =>
        words.say('place_on_day', { place: place.name, day: day + 1 }),
      );
      return words.say('ask_which', { places: words.choice(places) });
    }
    case 'day':
      return words.say('which_day', {});
    case 'when':
      return words.say('ask_when', {});
    case 'what': {
      if (isVague(said.flat())) return words.say('ask_change', {});
      const elsewhere = aboutDay(said, asked) ?? placeElsewhere(asked.message, said.flat(), asked);
      if (elsewhere) return elsewhere;
      const strange = said.flat().find(isStrange);
      if (strange) return aboutWord(strange.said, said, asked);
      // "Don't move dinner to eight"
      const isNothing = said.length > 0 && said.every(([first]) => first?.is === 'not');
      if (isNothing) return words.say('nothing_changed', {});
      return whatOfIt(said.flat(), asked) ?? words.say('which_stop', {});
    }
  }
}
