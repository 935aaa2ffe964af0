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

/** Another town, and the way there. */
const outingTo = (town: PlainTown, { place, byCar }: TownDay) => ({
  town,
  record: townRecord(town, townOf({ place: { type: 'town', town } }).country),
  ride: byCar ? drive(place.town, town).journey : journeyBetween(place.town, town),
});
type Outing = ReturnType<typeof outingTo>;

/** What the day is for, in the words of its title and text. `advice` is for who has nothing planned. */
interface Told {
  name: Value;
  summary: Value;
  advice?: Said;
}

function toldOf({ place, index, arrival, busy }: TownDay, shown?: Shown, out?: Outing): Told {
  const here = townNamed(place.town.name);
  const works = workingTime(busy);
  if (works === 'day') return { name: say('work_only', { place: here }), summary: workNote(works) };
  if (takenBy(busy) === 'day') {
    const summary = say('occasion_note');
    return { name: say('occasion_day'), summary, advice: summary };
  }
  if (shown) return { name: shown.trip.name, summary: shown.trip.summary };
  if (index === 0 || arrival)
    return {
      name: say('arrival', { place: here }),
      summary: say('first_walk'),
      advice: say('town_first'),
    };
  if (!out)
    return {
      name: say('day_number', { place: here, number: index + 1 }),
      summary: say('free', { place: here }),
      advice: say('town_free'),
    };
  const { town, ride } = out;
  const there = townNamed(town.name);
  const km = Math.round(kilometres(place.town, town));
  return {
    name: say('days', { place: there, count: 1 }),
    summary: say('nearby', { place: there, km, town: here }),
    advice:
      ride.mode === 'car'
        ? say('way_out', { minutes: ride.minutes, by: say('going_by_car') })
        : say('town_outing', { place: there }),
  };
}

/** What the traveller has to be at, by the hour. */
function entriesOf({ own, busy }: TownDay): OwnEntry[] {
  const isMeeting = busy && !busy.occasion && !workingTime(busy);
  return [
    ...ownEntries(own),
    ...(isMeeting ? [{ name: say('work_meeting'), from: busy.from }] : []),
  ];
}

/** A day in a town that the guide has no places for: it names other towns, and invents nothing. */
export function townDay(task: TownDay, words: TripWords): PlannedDay {
  const { place, day, index, arrival, own, busy } = task;
  const { town } = place;
  const { country } = townOf({ place });
  const centre = townRecord(town, country);
  const works = workingTime(busy);
  const entries = entriesOf(task);
  const shown = works === 'day' || takenBy(busy) === 'day' ? undefined : task.shown;
  const isOpen = !entries.length && !shown && !works && !busy?.occasion && !arrival && index > 0;
  const out = isOpen && task.outing ? outingTo(task.outing, task) : undefined;
  const { name, summary, advice } = toldOf(task, shown, out);

  const sight = shown && sightRecord(shown);
  const ownStops = entries.map(({ name, from }): PlannedStop => ({
    ...ownPlace(tell(name, words), place),
    ...(from !== null && { visit: { from, to: from + 60, is_written: true } }),
  }));
  const night = own?.hotel && ownNight(own.hotel, place);
  const stops = [
    ...(arrival?.hubs ?? []),
    ...ownStops,
    ...(out ? [out.record] : []),
    arrival ? { ...centre, visit: arrival.visit } : centre,
    ...(sight ? [sight] : []),
  ];
  const mode = arrival?.journey.mode ?? out?.ride.mode ?? 'walking';
  const timed = entries.flatMap(({ name, from }, at): StopEntry<PlannedStop> | [] => {
    if (from === null) return [];
    const called = typeof name === 'object' && { called: name };
    return { is: 'stop', stop: ownStops[at], from, to: null, ...called };
  });
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: day.date,
    content: {
      name: own?.title || name,
      summary: entries.length
        ? say('sentence', { text: { all: entries.map((each) => each.name) } })
        : summary,
      entries: [
        ...withOwnNotes(own?.notes, timed),
        ...(arrival ? [note(...arrival.told)] : []),
        ...(works ? [note(workNote(works))] : []),
        ...(advice && !entries.length ? [note(advice)] : []),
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
    route_point: {
      ...(sight ?? out?.record ?? centre),
      icon_name: 'city',
      leg_transportation_mode: mode,
    },
  };
}
