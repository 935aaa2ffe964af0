import type { TripStop } from '../../../src/records/trip';
import { closedNow, escapeHtml } from '../../planner/days/dayDetails';
import { clockOf, minutesOf } from '../../planner/guide/openHours';

/** One paragraph of a day's text: most tell of a stop or a meal, and when it is. */
export interface DayEntry {
  html: string;
  stop: TripStop | null;
  /** Minutes after midnight. Null for what has no time. */
  from: number | null;
  to: number | null;
}

const HEADING = /^<p><strong>(?:(\d\d:\d\d)(?:–(\d\d:\d\d))? )?(.*?)<\/strong>/;
/** What is written for an hour before it belongs to the night. */
const DAWN = 300;
/** Of a stop that has only a beginning. */
const VISIT = 60;

function minutes(clock: string | undefined): number | null {
  if (!clock) return null;
  const time = minutesOf(clock);
  return time < DAWN ? time + 1440 : time;
}

export function readEntries(text: string, stops: readonly TripStop[]): DayEntry[] {
  const left = [...stops];
  return (text.match(/<p>.*?<\/p>/gs) ?? []).map((html) => {
    const [, from, to, title = ''] = HEADING.exec(html) ?? [];
    // "Belém Tower" also holds the name of Belém.
    const [stop = null] = left
      .filter(({ name }) => name && title.includes(escapeHtml(name)))
      .sort((a, b) => b.name!.length - a.name!.length);
    if (stop) left.splice(left.indexOf(stop), 1);
    return { html, stop, from: minutes(from), to: minutes(to) };
  });
}

export const textOf = (entries: DayEntry[]) => entries.map(({ html }) => html).join('');

/** The stops with the hours that the day's text gives them, so that the phone rings by the same ones. */
export const withVisits = (stops: TripStop[], entries: DayEntry[]): TripStop[] =>
  stops.map((stop) => {
    const { from, to } = entries.find((entry) => entry.stop === stop) ?? {};
    if (from == null) return stop;
    const { visit: before } = stop;
    const { is_written, ...known } = before ?? {};
    const isKept = is_written && before?.from === from;
    return {
      ...stop,
      visit: { ...known, from, to: to ?? from + VISIT, ...(isKept && { is_written }) },
    };
  });

/** The same at another time, at which it is open. */
export const entryAt = (entry: DayEntry, from: number, to: number): DayEntry => ({
  ...entry,
  from,
  to,
  html: entry.html
    .replace(closedNow, '')
    .replace(
      HEADING,
      (_all, _from, _to, title: string) =>
        `<p><strong>${clockOf(from)}–${clockOf(to)} ${title}</strong>`,
    ),
});
