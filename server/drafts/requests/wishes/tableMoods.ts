import type { Eat } from '../../orders/apply/eating/eatenLike';
import { VIEW } from '../../orders/apply/eating/tablesLike';
import { foundOn, guidePlace } from '../../orders/apply/found';
import { qualityOf, withoutAside } from '../../orders/making/eatOrder';
import type { Order, Place, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { isSight, isStrange, says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Plan } from '../../plan';
import { atHotel, besideKind, inQuarter, isHad, thereToo } from './inQuarter';
import { asEaten, asSaid, byWater, inCentre, mealSaid, ofDish, onEdge } from './tableSaid';
import {
  atCafeNamed,
  atMealNamed,
  forAnother,
  nearNamed,
  withoutDish,
  ofMeals,
} from './tableThere';

const isAny = (like: string) => /^(?:other|good|cheap)$/.test(like);

/** What somebody plays or sings while others eat. */
const played = ['fado', 'flamenco', 'jazz', 'tango'] as const;
const isPlayed = (like: string) => ['music', ...played].includes(like);
const isShow = (name: string) => played.some((one) => name.toLowerCase().includes(one));

/** What a table is to be like by the words beside it: "somewhere with fado for dinner". */
export function moodIn(tokens: Token[], text: string, language: Language): string | undefined {
  if (!says(tokens, 'meal', 'tables', 'dish')) return undefined;
  const own = played.find((one) => isAbout(text, one, language));
  const [other] = withoutAside(tokens).flatMap((token) => qualityOf(token) ?? []);
  return own ?? other ?? (isAbout(text, 'outdoors', language) ? 'outdoors' : undefined);
}

/** What one only listens to: a club in which they also eat is as it shall be. */
const isMusic = (what: What, isAnyDay = false) =>
  typeof what === 'object' &&
  (('kind' in what && /^(?:music|theatre)$/.test(what.kind)) ||
    ('place' in what &&
      (isAnyDay || guidePlace(what.place)?.type === 'sight') &&
      isShow(what.place.name)));

/** "Flamenco one evening, with dinner", "live music over dinner": at a table where somebody plays. */
function atTable(order: Order, like: string | undefined, tokens: Token[], plan: Plan): Order {
  if (order.do !== 'put' || order.instead || order.what.length > 1) return order;
  const { days, when = {}, near } = order;
  const [what] = order.what;
  // "With a view of the Eiffel Tower" isn't beside it.
  if (!like || !what || (near && like !== VIEW) || when.at !== undefined || when.beside)
    return order;
  // "Somewhere for dinner with a view", where the day has one: another dinner is no wish.
  if (typeof what === 'object' && 'meal' in what)
    return !Object.keys(when).length && foundOn(plan, what, days).length
      ? asSaid({ do: 'eat', like, meal: what.meal, days }, tokens, plan)
      : order;
  if (!isMusic(what, !days)) return order;
  if (isHad(like, days, plan)) return { do: 'eat', like, meal: 'dinner', days };
  const isAny = typeof what === 'object' && 'kind' in what && what.kind === 'music';
  return isAny ? { do: 'eat', like: 'music', meal: 'dinner', days } : order;
}

/** "Jazz one evening, and eat there too" is one table. */
function atOne(orders: Order[], tokens: Token[]): Order[] {
  // "Wine and cheese before dinner" is had in a bar.
  const isBar = orders.some(
    (one) => one.do === 'put' && JSON.stringify(one.what) === '[{"kind":"bar"}]',
  );
  if (isBar) return orders.filter((one) => one.do !== 'eat' || one.like !== 'cheese');
  const [first, next, ...more] = orders;
  const isMeal =
    next?.do === 'put'
      ? next.what.every((what) => typeof what === 'object' && 'meal' in what) &&
        next.when?.at === undefined
      : next?.do === 'eat' && /^(?:other|good)$/.test(next.like);
  const isOne =
    first?.do === 'put' &&
    first.what.every((what) => isMusic(what, true)) &&
    isMeal &&
    !more.length;
  return isOne && says(tokens, 'meal', 'tables') && !says(tokens, 'before', 'after', 'then')
    ? [first]
    : orders;
}

/** "Lunch indoors on Saturday" is about that table, and "keep us inside, it will rain" about the day. */
function eatenInside(order: Order, tokens: Token[]): Order {
  const at = tokens.findIndex(({ is }) => is === 'indoors');
  const before = tokens[at - 1]?.is ?? '';
  const isOfMeal = /^(?:meal|tables|hour)$/.test(before) || (before === 'and' && !tokens[at + 1]);
  const meal = mealSaid(tokens);
  return order.do === 'ease' &&
    order.like === 'indoors' &&
    meal &&
    isOfMeal &&
    !tokens.some(isSight)
    ? { do: 'eat', like: 'indoors', meal, days: order.days }
    : order;
}

interface Worded {
  tokens: Token[];
  text: string;
  language: Language;
}

/** "Somewhere smarter", "find a nicer restaurant for Friday" */
export const isBetter = (tokens: Token[]): boolean =>
  tokens.some(({ is }, at) => is === 'good' && tokens[at + 1]?.is === 'tables');

/** What "another table" is to be like, and what a word means that names no kitchen: "lunch outside". */
function likeMeant({ like, instead }: Eat, mood: string | undefined, message: Worded): string {
  const { tokens, text, language } = message;
  const isNamed = ({ name }: Place) => name.toLowerCase() === like;
  const isStrangeWord = tokens.some(
    (token) => isStrange(token) && (token.said === like || token.told?.some(isNamed)),
  );
  if (like !== 'other' && !isStrangeWord) return like;
  if (mood) return mood;
  // "Lunch can be light on Sunday"
  const small = tokens.find(
    ({ is, value }) => is === 'dish' && /^(?:light|quick)$/.test(`${value}`),
  );
  if (small && !instead) return small.value as string;
  if (like === 'other' && isBetter(tokens) && !instead) return 'good';
  // "Another place on Saturday, that one looks expensive"
  return like === 'other' && isAbout(text, 'costly', language) ? 'cheap' : like;
}

/** "My husband wears hearing aids", "our youngest is a fussy eater": what is told says which table will do. */
export function withMoods(all: Order[], message: Worded & { plan: Plan }): Order[] {
  const { tokens, text, language, plan } = message;
  const is = (topic: 'hushed' | 'fussy' | 'children') => isAbout(text, topic, language);
  const mood = is('hushed') ? 'quiet' : is('fussy') || is('children') ? 'children' : null;
  const orders = atOne(all, tokens).map((one) =>
    nearNamed(
      atMealNamed(
        atCafeNamed(
          forAnother(withoutDish(eatenInside(one, tokens), tokens, plan), tokens),
          tokens,
        ),
        tokens,
      ),
      tokens,
    ),
  );
  const isOne = orders.length === 1 && !says(tokens, 'before', 'after', 'then');
  return orders.flatMap((one): Order | Order[] => {
    const said = besideKind(
      inQuarter(inCentre(atHotel(one, tokens), tokens), tokens, plan),
      tokens,
    );
    if (said !== one) return ofDish(said, tokens);
    const order =
      said.do === 'eat'
        ? asSaid(said, tokens, plan)
        : byWater(
            asEaten(ofDish(onEdge(ofMeals(said, tokens), tokens, plan), tokens), tokens),
            tokens,
          );
    const other = moodIn(tokens, text, language);
    const isToHear = !!other && isPlayed(other);
    // "Greek music while we eat" is more than anything Greek.
    if (order.do === 'eat' && isToHear) return { ...order, like: other, meal: 'dinner' };
    // "Somewhere we can hear ourselves think", or good for kids, is better than a good one.
    if (order.do === 'eat' && order.like === 'good' && mood) return { ...order, like: mood };
    if (order.do === 'eat') {
      const like = likeMeant(order, mood ?? other, message);
      // "Another restaurant, less touristy" isn't the one that they have, however local that is.
      const isNew = order.like === 'other' && !isAny(like) && says(tokens, 'other');
      const old = isNew && order.days && order.meal && !order.instead ? [{ meal: order.meal }] : [];
      return { ...order, like, ...(old.length && { instead: old }) };
    }
    return isOne
      ? thereToo(order, tokens).map((each) => atTable(each, other, tokens, plan))
      : order;
  });
}
