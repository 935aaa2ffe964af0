import type { TripStop } from '../../../src/records/trip';
import { escapeHtml } from '../../planner/days/dayDetails';
import { leavingAt, minutesBetween, type Position } from '../../planner/guide/distance';
import { placeById } from '../../planner/guide/places';
import { clockOf, minutesOf } from '../../planner/guide/openHours';
import { everyWording } from '../../planner/words/tripWords';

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

const spotIn = ({ stop }: DayEntry): Position | null =>
  stop?.latitude == null ? null : { lat: Number(stop.latitude), lng: Number(stop.longitude) };

/** When one sets out for a stop; null for the first of the day. */
function leaveFor(entries: DayEntry[], entry: DayEntry): number | null {
  const earlier = entries
    .slice(0, entries.indexOf(entry))
    .filter((one) => one.from !== null && one.to !== null);
  const before = earlier.findLast(({ stop }) => stop);
  if (!before) return null;
  const [start, end] = [spotIn(before), spotIn(entry)];
  const trip = [entry, before].map(({ stop }) => placeById(Number(stop!.id)));
  const out = trip.find((found) => found?.type === 'day_trip');
  const town = out?.type === 'day_trip' ? out.place.travel_minutes : null;
  const way = town ?? (start && end ? minutesBetween(start, end) : 0);
  return leavingAt(entry.from!, way, earlier.at(-1)!.to!);
}

/** The stops with the hours that the day's text gives them, so that the phone rings by the same ones. */
export const withVisits = (stops: TripStop[], entries: DayEntry[]): TripStop[] =>
  stops.map((stop) => {
    const entry = entries.find((one) => one.stop === stop);
    if (!entry) return stop;
    const { from, to } = entry;
    const { visit: before, ...timeless } = stop;
    if (from === null) return timeless;
    const { is_written, leave: _left, ...known } = before ?? {};
    const isKept = is_written && before?.from === from;
    const leave = leaveFor(entries, entry);
    return {
      ...stop,
      visit: {
        ...known,
        ...{ from, to: to ?? from + VISIT },
        ...(isKept && { is_written }),
        ...(leave !== null && { leave }),
      },
    };
  });

/** The same where nobody can say when. */
export const untimed = (entry: DayEntry): DayEntry => ({
  ...entry,
  from: null,
  to: null,
  html: entry.html.replace(HEADING, (_all, _from, _to, title) => `<p><strong>${title}</strong>`),
});

const closedNow = Object.values(everyWording('closed_now'));

/** The same at another time, at which it is open. */
export const entryAt = (entry: DayEntry, from: number, to: number): DayEntry => ({
  ...entry,
  from,
  to,
  html: closedNow
    .reduce((html, text) => html.replace(text, ''), entry.html)
    .replace(
      HEADING,
      (_all, _from, _to, title: string) =>
        `<p><strong>${clockOf(from)}–${clockOf(to)} ${title}</strong>`,
    ),
});
