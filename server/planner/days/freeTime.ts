import { clockOf } from '../guide/openHours';
import { everyWording, type TripWords } from '../words/tripWords';

/** A longer time between two things of a day, in minutes, is told as the traveller's own. */
export const longestFree = 90;

/** What a day's text tells, with its hours. */
interface Told {
  html: string;
  from: number | null;
  to: number | null;
}

export interface DayEnds {
  begins?: number | null;
  ends?: number | null;
}

const starts = (['free_until', 'free_to_end'] as const).flatMap((key) =>
  Object.values(everyWording(key)).map((text) => `<p>${text.split('{{')[0]}`),
);

export const isFreeTime = (html: string) => starts.some((start) => html.startsWith(start));

/**
 * The entries, each with a word on the free time before it where there is much. `wayTo` takes some
 * of that. The day begins and ends at these minutes after midnight, where it is known.
 */
export function withFreeTime<T extends Told>(
  entries: T[],
  words: TripWords,
  wayTo: (entry: T) => number,
  { begins = null, ends = null }: DayEnds = {},
): T[] {
  let free = begins;
  const told = entries.map((entry) => {
    const { html, from, to } = entry;
    if (from === null) return entry;
    const isLong = free !== null && from - free - wayTo(entry) > longestFree;
    free = Math.max(free ?? 0, to ?? from);
    const text = words.say('free_until', { time: clockOf(from) });
    return isLong ? { ...entry, html: `<p>${text}</p>${html}` } : entry;
  });
  const last = told.at(-1);
  if (!last || free === null || ends === null || ends - free <= longestFree) return told;
  const html = `${last.html}<p>${words.say('free_to_end', {})}</p>`;
  return [...told.slice(0, -1), { ...last, html }];
}
