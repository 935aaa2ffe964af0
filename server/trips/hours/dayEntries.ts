import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { escapeHtml } from '../../planner/days/dayDetails';
import { isFreeTime, withFreeTime } from '../../planner/days/freeTime';
import { leavingAt, minutesBetween, type Position } from '../../planner/guide/distance';
import { placeById } from '../../planner/guide/places';
import { clockOf, minutesOf } from '../../planner/guide/openHours';
import { everyWording, type TripWords } from '../../planner/words/tripWords';
import { isDrivenTo } from '../stops/dayEnds';
import { flightHours } from './flightHours';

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
  const told = (text.match(/<p>.*?<\/p>/gs) ?? []).filter((html) => !isFreeTime(html));
  return told.map((html) => {
    const [, from, to, title = ''] = HEADING.exec(html) ?? [];
    // "Belém Tower" also holds the name of Belém.
    const [stop = null] = left
      .filter(({ name }) => name && title.includes(escapeHtml(name)))
      .sort((a, b) => b.name!.length - a.name!.length);
    if (stop) left.splice(left.indexOf(stop), 1);
    return { html, stop, from: minutes(from), to: minutes(to) };
  });
}

const spotIn = ({ stop }: DayEntry): Position | null =>
  stop?.latitude == null ? null : { lat: Number(stop.latitude), lng: Number(stop.longitude) };

/** The way out of town to a stop or a meal, or back from there to it. */
function wayOut(entries: DayEntry[], entry: DayEntry): number | null {
  const before = entries.slice(0, entries.indexOf(entry)).findLast(({ stop }) => stop);
  for (const stop of [entry.stop, before?.stop]) {
    const out = placeById(Number(stop?.id));
    // Whoever drives has a way of their own.
    if (out?.type === 'day_trip') return stop?.visit?.way ?? out.place.travel_minutes;
  }
  return null;
}

const wayBetween = (before: DayEntry | undefined, entry: DayEntry): number => {
  const [start, end] = [before && spotIn(before), spotIn(entry)];
  return start && end ? minutesBetween(start, end) : 0;
};

/** Shorter ways, in minutes, are a part of the free time before a stop. */
const LONG_WAY = 45;

/** How much of the time before an entry goes into the way there. */
function longWay(entries: DayEntry[], entry: DayEntry): number {
  const before = entries.slice(0, entries.indexOf(entry)).findLast(({ stop }) => stop);
  const way = wayBetween(before, entry);
  return wayOut(entries, entry) ?? (way > LONG_WAY ? way : 0);
}

/** When a day begins, and ends before a flight home whose hour nobody knows yet. */
const [USUAL_START, USUAL_END] = [540, 1020];

export const textOf = (entries: DayEntry[]) => entries.map(({ html }) => html).join('');

/** What the text of a day says when it has these entries: also of the free time between them. */
export function dayText(entries: DayEntry[], record: DayItinerary, words: TripWords): string {
  const { leaves } = flightHours(record);
  const isJourney = (record.destinations ?? []).some(
    (stop) => !!stop.transit_hub_type || isDrivenTo(stop),
  );
  const comes = record.needs_arrival_flight || record.day_index === 1 || isJourney;
  return textOf(
    withFreeTime(entries, words, (entry) => longWay(entries, entry), {
      begins: comes ? null : USUAL_START,
      ends: record.needs_departure_flight ? Math.min(leaves, USUAL_END) : null,
    }),
  );
}

/** When one sets out for a stop; null for the first of the day. */
function leaveFor(entries: DayEntry[], entry: DayEntry): number | null {
  const earlier = entries
    .slice(0, entries.indexOf(entry))
    .filter((one) => one.from !== null && one.to !== null);
  const before = earlier.findLast(({ stop }) => stop);
  if (!before) return null;
  const way = wayOut(entries, entry) ?? wayBetween(before, entry);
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
