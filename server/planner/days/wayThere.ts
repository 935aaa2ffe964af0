import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import { listedTowns } from '../guide/towns';
import type { Leg, PlanRequest, Wish } from '../reading/wish.types';
import { spotOf } from '../reading/spots';
import { say, town, type Said } from '../words/said';
import { fromTo, missing, wayTold } from './arrivalBetween';
import { driveBetween, longestDrive } from './drives';
import { fromDoorToDoor, hasTrainsAbroad, journeyBetween, type End, type Journey } from './journey';
import { townOf } from './townOf';
import { byTrain, type MissingTrain, type TrainWay } from './trains';

type Near = PlanRequest['near'];

/** The traveller lives close by and comes by land. Where they are counts while they name no other start. */
export function isFromNearby(leg: Leg, { home, flies }: Wish, near: Near): boolean {
  const spot = near && { lat: near.latitude, lng: near.longitude };
  const start = home && spotOf(home);
  if (!spot || flies || (start && kilometres(start, spot) > sameTownKm)) return false;
  return kilometres(townOf(leg), spot) < 300;
}

const sameTownKm = 100;

/** The town from which the traveller says that they set out. */
const saidHome = ({ home }: Wish): End | null =>
  home?.type === 'city' || home?.type === 'town' ? townOf({ place: home }) : null;

/** The town where they are, for who doesn't say from where they set out. */
function likelyHome({ home }: Wish, near: Near): End | null {
  if (!near || home) return null;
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
/** Nobody takes a longer train who can fly, unless they say so. */
const longestUnasked = 540;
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
  const [first, last] = [legs[0], legs.at(-1)!];
  const stays = { flies: false, arrivesAt: null, leavesAt: null, note: [] };
  const flight = { flies: true, ...usualTimes, note: [] };
  const said = saidHome(wish);
  const home = said ?? likelyHome(wish, near);
  const towns = [townOf(first), townOf(last)] as const;
  // What is only assumed is told as that.
  const told = (way: WayThere): WayThere =>
    said || !home || way.note.length === 0
      ? way
      : { ...way, note: [say('start_assumed', { place: town(home.name) }), ...way.note] };
  if (wish.days === 1) return stays;
  const isBooked = wish.flights?.some((one) => !one.goesHome && one.date === wish.fromDate);
  if (isBooked) return flight;
  if (wish.byCar === 'from_home' && (home || !near)) return told(driveThere(home, towns) ?? flight);
  if (isFromNearby(first, wish, near)) return stays;
  if (wish.byCar || !wish.byTrain || wish.trainFrom === 'there') return flight;
  // "Rome and Florence by train" is about the way between them, wherever one comes from.
  const isAsked = wish.trainFrom === 'home' || (legs.length === 1 && !first.outings?.length);
  // Who knows when the train home leaves has one.
  const hasTrain = wish.leavesAt != null || (isAsked && hasTrainsAbroad(towns[0]));
  if (!home) return { ...flight, flies: !hasTrain };
  const longest = wish.trainFrom === 'home' || (isAsked && said) ? undefined : longestUnasked;
  const rideTo = (town: End): TrainWay => {
    const usual = journeyBetween(home, town);
    if (!isAsked && !said && usual.mode !== 'train') return { missing: 'no_train', minutes: 0 };
    return byTrain(home, town, usual, longest);
  };
  const [there, back] = [rideTo(towns[0]), rideTo(towns[1])];
  const noteOf = (way: MissingTrain, ends: [End, End]) =>
    isAsked ? [missing(way.missing, way.minutes, ends)] : [];
  if ('missing' in there) return told({ ...flight, note: noteOf(there, [home, towns[0]]) });
  if ('missing' in back) return told({ ...flight, note: noteOf(back, [towns[1], home]) });
  return told(
    byLand([home, towns[0]], fromDoorToDoor(there.journey), fromDoorToDoor(back.journey)),
  );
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
