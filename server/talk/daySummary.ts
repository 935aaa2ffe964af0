import type { TimingAlert } from '../../src/records/timingAlert';
import type { DayItinerary, Place, TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { kilometres } from '../planner/guide/distance';
import { clockOf, minutesOf } from '../planner/guide/openHours';
import { cityOf } from '../planner/guide/places';
import type { TripWords } from '../planner/words/tripWords';
import { withAlerts } from '../trips/day/dayHours';
import { toldOn, type DayEntry } from '../trips/day/dayEntries';
import type { StoredDay } from '../trips/trips';

export type DayReference = 'today' | 'tomorrow';

/** Chinese and Japanese write no blanks between sentences. */
const joined = (sentences: string[], { language }: TripWords) =>
  sentences.join(['zh', 'ja'].includes(language) ? '' : ' ');

function warning(alert: TimingAlert, reference: DayReference, { say }: TripWords): string[] {
  const place = alert.destination_name ?? '';
  if (alert.issue === 'closed_on_day')
    return [say(reference === 'today' ? 'answer_closed' : 'going_closed', { place })];
  if (alert.opens) return [say('going_opens', { place, time: alert.opens })];
  return alert.closes ? [say('going_closes', { place, time: alert.closes })] : [];
}

/** How long the ways of a day are, from the bed of the night before on, in kilometres. */
function lengthOf({ location_to_start: start, destinations }: DayItinerary): number {
  const stops: Place[] = [start?.is_airport ? [] : (start ?? []), destinations ?? []].flat();
  const spots = stops.flatMap(({ latitude, longitude }) =>
    latitude && longitude ? [{ lat: Number(latitude), lng: Number(longitude) }] : [],
  );
  return spots.slice(1).reduce((sum, spot, at) => sum + kilometres(spots[at], spot), 0);
}

/** What the clocks show where the stops are. */
function minutesThere(stops: TripStop[], now: number): number {
  const timeZone = stops.map(({ id }) => cityOf(Number(id))?.timezone).find(Boolean) ?? 'UTC';
  const format = { timeZone, hour: '2-digit', minute: '2-digit' } as const;
  return minutesOf(new Date(now).toLocaleTimeString('en-GB', format));
}

/** When the day begins, or on the way what comes next. */
function whenItGoesOn(entries: DayEntry[], now: number | null, { say }: TripWords): string[] {
  const timed = entries.filter(({ stop, from }) => stop && from !== null);
  const next = timed.find(({ from }) => now === null || from! > now);
  if (!next) return [];
  const time = clockOf(next.from!);
  return [
    next === timed[0]
      ? say('going_from', { time })
      : say('going_next', { place: next.stop!.name ?? '', time }),
  ];
}

/** What a day brings, to be listened to. */
export function daySummary(
  backend: Backend,
  day: StoredDay,
  reference: DayReference,
  words: TripWords,
): string {
  const { say, place, list } = words;
  const { record } = withAlerts(backend, day);
  const town = place(record.trip_region?.split(', ')[0] ?? '');
  const stops = (record.destinations ?? []).filter(
    ({ name, stop_key }) => name && stop_key !== record.stay?.stop_key,
  );
  if (record.at_sea) return say('sentence', { text: say('at_sea', {}) });
  if (!stops.length) return say('free', { place: town });
  const entries = toldOn({ ...day, record: { ...record, destinations: stops } });
  const now = reference === 'today' ? minutesThere(stops, backend.now()) : null;
  const km = Math.round(lengthOf(record));
  return joined(
    [
      say(`going_${reference}`, { place: town }),
      say('going_places', { places: list(stops.map(({ name }) => name!)) }),
      ...whenItGoesOn(entries, now, words),
      ...(km > 0 ? [say('going_km', { km })] : []),
      ...(record.timing_alerts ?? []).flatMap((alert) => warning(alert, reference, words)),
    ],
    words,
  );
}
