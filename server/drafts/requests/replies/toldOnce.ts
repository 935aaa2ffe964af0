import type { TextKey, TripWords } from '../../../planner/words/tripWords';
import type { Order, Read, What } from '../../orders/order';

/** What can be said of each day of a trip, and how that is said of several at once. */
const shared = {
  meal_free: 'meal_free',
  meal_off: 'meals_off',
  dinner_stays: 'dinners_stay',
  day_stays: 'days_stay',
} as const satisfies Partial<Record<TextKey, TextKey>>;

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** The days that a sentence is about, where it is the one of this key. */
function dayOf(line: string, key: TextKey, { say }: TripWords): string | undefined {
  const [head, ...more] = say(key, { day: '\0', time: '\u0001', count: 1 }).split('\0');
  const rest = more.map(escaped).join('\\d+').replace('\u0001', '[\\d:]+');
  return new RegExp(`^${escaped(head!)}(\\d+)${rest}$`).exec(line)?.[1];
}

const isDinner = (what: What) =>
  typeof what === 'object' && 'meal' in what && what.meal === 'dinner';

/**
 * The same without what they have just said themselves: "nothing after four but dinner", "and we eat at six", or "they
 * bring us back from the desert at nine", when dinner isn't where it was any more.
 */
export function withoutDinner(
  told: string[],
  { said }: Read,
  orders: Order[],
  words: TripWords,
): string[] {
  const isSaid =
    said.flat().some(({ is, value }) => is === 'meal' && value === 'dinner') ||
    orders.some(
      (order) =>
        ('what' in order && order.what?.some(isDinner)) || (order.do === 'free' && order.activity),
    );
  return isSaid ? told.filter((line) => dayOf(line, 'dinner_stays', words) === undefined) : told;
}

/** What holds for several days is said once, and not again for each of them. */
export function toldOnce(told: string[], words: TripWords): string[] {
  let lines = [...new Set(told)];
  for (const [key, all] of Object.entries(shared) as [TextKey, TextKey][]) {
    const own = lines.filter((line) => dayOf(line, key, words));
    if (own.length < 2) continue;
    const days = own.map((line) => dayOf(line, key, words)!);
    const [day] = days;
    const both = { day: key === all ? words.list(days) : day!, days: words.list(days) };
    const once = words.say(all, { ...both, count: days.length });
    lines = lines.flatMap((line) => (line === own[0] ? once : own.includes(line) ? [] : line));
  }
  return lines;
}
