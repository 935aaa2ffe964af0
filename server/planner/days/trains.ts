import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import { listedTowns } from '../guide/towns';
import { trainMinutes, usualTrains, type End, type Journey } from './journey';
import { townOf } from './townOf';
import trains from './trains.json';

interface Ride {
  minutes: number;
  /** Towns between the first and the last. */
  changes: string[];
  isTimetabled?: boolean;
}

const changing = 30;

/** To a station from which the known trains leave. */
const farthestFeederKm = 400;
const longestDay = 860;
/** Who leaves on the last day of a trip sees something of its last town until then. */
export const longestOnLastDay = 330;
/** From here on, one train all the way is a night train. */
const shortestNight = 720;
const longestNight = 1260;

let network: Map<string, Map<string, number>> | null = null;
let stations: Map<string, End> | null = null;

function load() {
  if (network && stations) return { network, stations };
  network = new Map();
  for (const [from, to, minutes] of [
    ...usualTrains,
    ...(trains.links as [string, string, number][]),
  ]) {
    for (const [one, other] of [
      [from, to],
      [to, from],
    ] as const) {
      network.set(one, (network.get(one) ?? new Map<string, number>()).set(other, minutes));
    }
  }
  const towns = [
    ...allCities().map((city) => townOf({ place: { type: 'city', city } })),
    ...listedTowns(),
  ];
  stations = new Map(towns.flatMap((town) => (network!.has(town.name) ? [[town.name, town]] : [])));
  return { network, stations };
}

/** Borders slow trains down. */
const acrossBorder = 1.4;

/** The trains that leave from a town: those we know, and others to where many start. */
function ridesFrom(from: End, to: End): Map<string, number> {
  const all = load();
  const rides = new Map(all.network.get(from.name));
  for (const town of [...all.stations.values(), to]) {
    const isAbroad = town.country_code !== from.country_code;
    const isFar = isAbroad || kilometres(from, town) > farthestFeederKm;
    if (rides.has(town.name) || town.name === from.name || (town !== to && isFar)) continue;
    const minutes = trainMinutes(from, town);
    if (minutes) rides.set(town.name, Math.round(minutes * (isAbroad ? acrossBorder : 1)));
  }
  return rides;
}

/** The fastest way by rail, with changes; null where none leads there. */
function fastestRide(from: End, to: End): Ride | null {
  if ([from, to].some(({ name }) => trains.withoutRails.includes(name))) return null;
  const direct = load().network.get(from.name)?.get(to.name);
  if (direct) return { minutes: direct, changes: [], isTimetabled: true };
  const last = ridesFrom(to, from);
  const open = new Map<string, Ride>();
  for (const [name, minutes] of ridesFrom(from, to)) open.set(name, { minutes, changes: [] });
  const done = new Set([from.name]);
  while (open.size > 0) {
    const [name, ride] = [...open].reduce((a, b) => (b[1].minutes < a[1].minutes ? b : a));
    if (name === to.name) return ride;
    open.delete(name);
    done.add(name);
    const next = new Map(load().network.get(name));
    if (last.has(name)) next.set(to.name, last.get(name)!);
    for (const [town, more] of next) {
      const minutes = ride.minutes + changing + more;
      if (done.has(town) || minutes >= (open.get(town)?.minutes ?? Infinity)) continue;
      open.set(town, { minutes, changes: [...ride.changes, name] });
    }
  }
  return null;
}

export type TrainWay = { journey: Journey } | MissingTrain;

export interface MissingTrain {
  missing: 'no_train' | 'train_too_long';
  minutes: number;
}

/** The way for who asks for the train, or why there is none. `usual` is how others go. */
export function byTrain(from: End, to: End, usual: Journey, longest = Infinity): TrainWay {
  if (usual.mode === 'train') return { journey: usual };
  const ride = fastestRide(from, to);
  if (!ride) return { missing: 'no_train', minutes: 0 };
  const { minutes, changes, isTimetabled } = ride;
  const isNightTrain = changes.length === 0 && minutes >= shortestNight;
  const isDetour = usual.mode !== 'plane' && minutes > usual.minutes * 1.75 + 60;
  const most = Math.min(isNightTrain ? longestNight : longestDay, longest);
  if (isDetour || minutes > most) return { missing: 'train_too_long', minutes };
  const { km } = usual;
  return {
    journey: {
      mode: 'train',
      minutes,
      isTimetabled,
      km,
      toStation: 20,
      intoTown: 20,
      changes,
      isNightTrain,
    },
  };
}
