import { kilometres } from '../guide/distance';
import type { DayFrame } from '../guide/openHours';
import { placeRecord, townRecord, withCountry } from '../guide/placeRecord';
import type { PlainTown } from '../guide/places.types';
import type { OwnDay } from '../reading/ownPlan/ownPlan.types';
import type { Busy } from '../reading/wish.types';
import { say, tell, town as townNamed, type Said, type Value } from '../words/said';
import type { TripWords } from '../words/tripWords';
import { byCar as drive } from './drives';
import type { StopEntry } from './entry.types';
import { journeyBetween } from './journey';
import type { Shown } from './nearTown';
import { ownNight } from './nightRecord';
import { ownPlace } from './ownPlace';
import type { PlannedDay, PlannedStop } from './plan.types';
import { modeIcons, type Arrival } from './plannedDay';
import { note, withOwnNotes } from './stayEntries';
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

interface OwnEntry {
  name: string | Said;
  from: number | null;
}

const ownEntries = (own: OwnDay | undefined): OwnEntry[] =>
  byHour(own?.stops ?? []).flatMap(({ place, from }) =>
    place.type === 'own' ? [{ name: place.name, from }] : [],
  );

const sightRecord = ({ trip, city, visit }: Shown) => ({
  ...placeRecord({ type: 'day_trip', place: trip }, city),
  visit,
});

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
    !works && { name: say('work_meeting'), from: busy.from };
  const entries = [...ownEntries(own), ...(meeting ? [meeting] : [])];
  const outing =
    entries.length > 0 || isFirst || shown || works || busy?.occasion ? undefined : task.outing;
  const km = outing ? Math.round(kilometres(town, outing)) : 0;
  const out =
    outing && townRecord(outing, townOf({ place: { type: 'town', town: outing } }).country);
  const sight = shown && sightRecord(shown);
  const ownStops = entries.map(({ name, from }): PlannedStop => ({
    ...ownPlace(tell(name, words), place),
    ...(from !== null && { visit: { from, to: from + 60, is_written: true } }),
  }));
  const night = own?.hotel && ownNight(own.hotel, place);
  const stops = [
    ...(arrival?.hubs ?? []),
    ...ownStops,
    ...(out ? [out] : []),
    arrival ? { ...centre, visit: arrival.visit } : centre,
    ...(sight ? [sight] : []),
  ];
  const ride = outing && (task.byCar ? drive(town, outing).journey : journeyBetween(town, outing));
  const mode = arrival?.journey.mode ?? ride?.mode ?? 'walking';
  const here = townNamed(town.name);
  const nameOfDay = (): Value => {
    if (works === 'day') return say('work_only', { place: here });
    if (isTaken) return say('occasion_day');
    if (shown) return shown.trip.name;
    if (isFirst) return say('arrival', { place: here });
    return outing
      ? say('days', { place: townNamed(outing.name), count: 1 })
      : say('day_number', { place: here, number: index + 1 });
  };
  const summaryOfDay = (): Value => {
    if (entries.length > 0)
      return say('sentence', { text: { all: entries.map((each) => each.name) } });
    if (works === 'day') return workNote(works);
    if (isTaken) return say('occasion_note');
    if (shown) return shown.trip.summary;
    if (isFirst) return say('first_walk');
    return outing
      ? say('nearby', { place: townNamed(outing.name), km, town: here })
      : say('free', { place: here });
  };
  const advice = () => {
    if (isTaken) return say('occasion_note');
    if (isFirst) return say('town_first');
    if (!outing) return say('town_free');
    return ride?.mode === 'car'
      ? say('way_out', { minutes: ride.minutes, by: say('going_by_car') })
      : say('town_outing', { place: townNamed(outing.name) });
  };
  const told = entries.flatMap(({ name, from }, at): StopEntry<PlannedStop> | [] => {
    if (from === null) return [];
    const called = typeof name === 'object' && { called: name };
    return { is: 'stop', stop: ownStops[at], from, to: null, ...called };
  });
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: day.date,
    content: {
      name: own?.title || nameOfDay(),
      summary: summaryOfDay(),
      entries: [
        ...withOwnNotes(own?.notes, told),
        ...(arrival ? [note(...arrival.told)] : []),
        ...(works ? [note(workNote(works))] : []),
        ...(entries.length > 0 || shown || works === 'day' ? [] : [note(advice())]),
        ...(sight ? [{ is: 'stop' as const, stop: sight, ...shown.visit, isInTown: true }] : []),
      ],
    },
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
