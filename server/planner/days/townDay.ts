import { kilometres } from '../guide/distance';
import { clockOf, type DayFrame } from '../guide/openHours';
import { placeRecord, townRecord, withCountry } from '../guide/placeRecord';
import type { PlainTown } from '../guide/places.types';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import type { Busy } from '../reading/wish.types';
import { english, type TripWords } from '../words/tripWords';
import { escapeHtml, inOrder, weekdaysText } from './dayDetails';
import { byCar as drive } from './drives';
import { journeyBetween } from './journey';
import type { Shown } from './nearTown';
import { ownNight } from './nightRecord';
import { ownPlace } from './ownPlace';
import type { PlannedDay } from './plan.types';
import { modeIcons, type Arrival } from './plannedDay';
import { byHour } from './timeOwnDay';
import { townOf } from './townOf';
import { takenBy, workingTime, workNote } from './workingDay';

interface TownDay {
  place: { type: 'town'; town: PlainTown };
  day: DayFrame;
  /** From 0, in the whole trip. */
  index: number;
  arrival: Arrival | null;
  /** Another town nearby, for a day that would be like the one before. */
  outing: PlainTown | undefined;
  /** What we know of the town, when it is a place to see on this day. */
  shown: Shown | undefined;
  own: OwnDay | undefined;
  byCar: boolean;
  busy: Busy | null | undefined;
}

const ownEntries = (own: OwnDay | undefined) =>
  byHour(own?.stops ?? []).flatMap(({ place, from }) =>
    place.type === 'own' ? [{ name: place.name, from }] : [],
  );

const sightRecord = ({ trip, city, visit }: Shown) => ({
  ...placeRecord({ type: 'day_trip', place: trip }, city),
  visit,
});

const entryHtml = (title: string, text = '') =>
  `<p><strong>${escapeHtml(title)}</strong>${text && ` ${escapeHtml(text)}`}</p>`;

function sightText({ trip, visit: { from, to } }: Shown, { date }: DayFrame, words: TripWords) {
  const hours = date ? '' : weekdaysText(trip, from, to, words);
  const text = [trip.summary, hours].filter(Boolean).join(' ');
  return entryHtml(`${clockOf(from)}–${clockOf(to)} ${trip.name}`, text);
}

/** A day in a town that the guide has no places for: it names other towns, and invents nothing. */
export function townDay(task: TownDay, words: TripWords): PlannedDay {
  const { place, day, index, arrival, own, busy } = task;
  const works = workingTime(busy);
  const isTaken = takenBy(busy) === 'day';
  const shown = works === 'day' || isTaken ? undefined : task.shown;
  const { town } = place;
  const { country } = townOf({ place });
  const centre = townRecord(town, country);
  const isFirst = index === 0 || arrival !== null;
  const meeting = busy &&
    !busy.occasion &&
    !works && { name: words.say('work_meeting', {}), from: busy.from };
  const entries = [...ownEntries(own), ...(meeting ? [meeting] : [])];
  const outing =
    entries.length > 0 || isFirst || shown || works || busy?.occasion ? undefined : task.outing;
  const km = outing ? Math.round(kilometres(town, outing)) : 0;
  const out =
    outing && townRecord(outing, townOf({ place: { type: 'town', town: outing } }).country);
  const sight = shown && sightRecord(shown);
  const ownStops = entries.map(({ name, from }) => ({
    ...ownPlace(name, place),
    ...(from !== null && { visit: { from, to: from + 60, is_written: true } }),
  }));
  const night = own?.hotel && ownNight(own.hotel, place, day);
  const stops = [
    ...(arrival?.hubs ?? []),
    ...ownStops,
    ...(out ? [out] : []),
    arrival ? { ...centre, visit: arrival.visit } : centre,
    ...(sight ? [sight] : []),
  ];
  const ride = outing && (task.byCar ? drive(town, outing).journey : journeyBetween(town, outing));
  const mode = arrival?.journey.mode ?? ride?.mode ?? 'walking';
  const name = (inWords: TripWords) => {
    if (works === 'day') return inWords.say('work_only', { place: inWords.place(town.name) });
    if (isTaken) return inWords.say('occasion_day', {});
    if (shown) return shown.trip.name;
    if (isFirst) return inWords.say('arrival', { place: inWords.place(town.name) });
    return outing
      ? inWords.say('days', { place: inWords.place(outing.name), count: 1 })
      : inWords.say('day_number', { place: inWords.place(town.name), number: index + 1 });
  };
  const summary = (inWords: TripWords) => {
    if (entries.length > 0) {
      return inWords.say('sentence', { text: inWords.list(entries.map((each) => each.name)) });
    }
    if (works === 'day') return workNote(works, false, inWords);
    if (isTaken) return inWords.say('occasion_note', {});
    if (shown) return shown.trip.summary;
    if (isFirst) return inWords.say('first_walk', {});
    return outing
      ? inWords.say('nearby', {
          place: inWords.place(outing.name),
          km,
          town: inWords.place(town.name),
        })
      : inWords.say('free', { place: inWords.place(town.name) });
  };
  const text = isTaken
    ? words.say('occasion_note', {})
    : isFirst
      ? words.say('town_first', {})
      : outing
        ? ride?.mode === 'car'
          ? words.say('way_out', { minutes: ride.minutes, by: words.say('going_by_car', {}) })
          : words.say('town_outing', { place: words.place(outing.name) })
        : words.say('town_free', {});
  const notes = [
    ...(arrival ? [arrival.text] : []),
    ...(works ? [workNote(works, false, words)] : []),
    ...(entries.length > 0 || shown || works === 'day' ? [] : [text]),
  ];
  const hours = entries.flatMap(({ name: place, from }) =>
    from === null ? [] : [{ from, html: entryHtml(`${clockOf(from)} ${place}`) }],
  );
  const seen = shown ? sightText(shown, day, words) : '';
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: day.date,
    name: own?.title || name(words),
    en_name: own?.title || name(english),
    summary: summary(words),
    en_description: summary(english),
    details:
      inOrder(own?.notes ?? [], hours) +
      notes.map((each) => `<p>${escapeHtml(each)}</p>`).join('') +
      seen,
    trip_region: withCountry(town.name, country),
    destinations: night ? [...stops, night.sleep] : stops,
    stops_count: stops.length,
    transportation_mode: mode,
    transportation_mode_icon: modeIcons[mode],
    location_to_start: arrival?.hubs[0] ?? night?.sleep ?? centre,
    location_for_sleep: night?.sleep ?? centre,
    stay: night?.stay ?? {
      kind: 'area',
      name: words.place(town.name),
      located: true,
      place_key: centre.stop_key,
    },
    route_point: { ...(sight ?? out ?? centre), icon_name: 'city', leg_transportation_mode: mode },
  };
}
