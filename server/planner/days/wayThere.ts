import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import { listedTowns } from '../guide/towns';
import type { Leg, PlanRequest, Wish } from '../reading/wish.types';
import type { Said } from '../words/said';
import { fromTo, missing, wayTold } from './arrivalBetween';
import { driveBetween, longestDrive } from './drives';
import { hasTrainsAbroad, journeyBetween, type End, type Journey } from './journey';
import { townOf } from './townOf';
import { byTrain, type MissingTrain, type TrainWay } from './trains';

type Near = PlanRequest['near'];

/** The traveller lives close by and comes by land. */
export function isFromNearby(leg: Leg, near: Near): boolean {
  return !!near && kilometres(townOf(leg), { lat: near.latitude, lng: near.longitude }) < 300;
}

const sameTownKm = 100;

/** The town from which the traveller sets out, as far as one knows. */
function homeOf({ home }: Wish, near: Near): End | null {
  if (home?.type === 'city' || home?.type === 'town') return townOf({ place: home });
  if (!near) return null;
  const spot = { lat: near.latitude, lng: near.longitude };
  const towns = [
    ...allCities().map((city) => townOf({ place: { type: 'city', city } })),
    ...listedTowns(),
  ];
  const nearest = towns.reduce((a, b) => (kilometres(b, spot) < kilometres(a, spot) ? b : a));
  return kilometres(nearest, spot) < sameTownKm ? nearest : null;
}

export interface WayThere {
  flies: boolean;
  /** When the first day can begin and the last must end, in minutes after midnight. */
  arrivesAt: number | null;
  leavesAt: number | null;
  /** What to know of the train or the drive that was asked for. */
  note: Said[];
}

const usualTimes = { arrivesAt: 660, leavesAt: 1020 };
const setsOut = 480;
const backHome = 1380;
const nightTimes = { arrivesAt: 540, leavesAt: 1170 };

const timesOf = ({ minutes, isNightTrain }: Journey) =>
  isNightTrain
    ? nightTimes
    : {
        arrivesAt: setsOut + minutes,
        leavesAt: Math.min(usualTimes.leavesAt, backHome - minutes),
      };

/** How the traveller comes to the first town of a trip, and leaves the last. */
export function wayThere(legs: Leg[], wish: Wish, near: Near): WayThere {
  const [first, last] = [legs[0]!, legs.at(-1)!];
  const stays = { flies: false, arrivesAt: null, leavesAt: null, note: [] };
  const flight = { flies: true, ...usualTimes, note: [] };
  const home = homeOf(wish, near);
  const towns = [townOf(first), townOf(last)] as const;
  if (wish.days === 1) return stays;
  if (wish.byCar === 'from_home' && (home || !near)) return driveThere(home, towns) ?? flight;
  if (isFromNearby(first, near)) return stays;
  if (wish.byCar) return flight;
  if (!wish.byTrain) return flight;
  // "Rome and Florence by train" is about the way between them, wherever one comes from.
  const isAsked = !!wish.home || (legs.length === 1 && !first.outings?.length);
  if (!home) return { ...flight, flies: !isAsked || !hasTrainsAbroad(towns[0]) };
  const [there, back] = towns.map((town) => byTrain(home, town, journeyBetween(home, town))) as [
    TrainWay,
    TrainWay,
  ];
  const noteOf = (way: MissingTrain, ends: [End, End]) =>
    isAsked ? [missing(way.missing, way.minutes, ends)] : [];
  if ('missing' in there) return { ...flight, note: noteOf(there, [home, towns[0]]) };
  if ('missing' in back) return { ...flight, note: noteOf(back, [towns[1], home]) };
  return byLand([home, towns[0]], there.journey, back.journey);
}

function byLand([home, town]: [End, End], there: Journey, back: Journey): WayThere {
  return {
    flies: false,
    arrivesAt: timesOf(there).arrivesAt,
    leavesAt: timesOf(back).leavesAt,
    note: wayTold(fromTo(home, town), there),
  };
}

/** In the traveller's own car; null for who has to fly first, and drives from there. */
function driveThere(home: End | null, [first, last]: readonly [End, End]): WayThere | null {
  if (!home) return { flies: false, ...usualTimes, note: [] };
  const [there, back] = [driveBetween(home, first), driveBetween(last, home)];
  if (!there || !back || there.minutes > longestDrive) return null;
  // Whoever is farther from home at the end still goes back by car, with a night on the way.
  const lastDrive = { ...back, minutes: Math.min(back.minutes, longestDrive) };
  const way = byLand([home, first], there, lastDrive);
  if (home.name !== first.name) return way;
  const isRound = home.name === last.name;
  return { ...way, arrivesAt: null, note: [], ...(isRound && { leavesAt: null }) };
}
