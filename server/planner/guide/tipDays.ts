import { anyWeekday, weekdays, type DayFrame } from './openHours';
import type { Weekday } from './places.types';

const names: [RegExp, Weekday[]][] = [
  ...['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'].map(
    (name, at): [RegExp, Weekday[]] => [new RegExp(`\\b${name}s?\\b`, 'i'), [weekdays[at]]],
  ),
  [/\bweekdays?\b/i, weekdays.slice(0, 5)],
  [/\bweekends?\b/i, weekdays.slice(5)],
];

const daysIn = (text: string) => names.flatMap(([name, days]) => (name.test(text) ? days : []));

/** "Come on a weekday before eleven" out of "Come on a weekday before eleven; on Sundays half the city is here." */
const advice = /\b(?:come|go|choose)\b[^;,.]*/i;
/** These hold on every day but the one that they name, or for whoever buys a ticket. */
const isForOthers = /\bexcept\b|\bnever\b|\bnot on\b|\bsold online\b/i;

/** Whether a tip is of use on this day: nobody can come on a Saturday on a Thursday. */
export function holdsOn(sentence: string, { date, weekday }: DayFrame): boolean {
  if (!date && weekday === anyWeekday) return true;
  const named = daysIn(sentence);
  if (named.length === 0 || isForOthers.test(sentence)) return true;
  if (/\bavoid\b/i.test(sentence)) return false;
  const advised = daysIn(advice.exec(sentence)?.[0] ?? '');
  return (advised.length > 0 ? advised : named).includes(weekday);
}
