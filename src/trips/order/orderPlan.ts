import type { DayItinerary } from '@/records/trip';

import { metresBetween, positionOf } from '../facts/position';
import { daySchedule, type ScheduledVisit } from '../timing/daySchedule';
import { estimateLegSeconds, legModeOf } from '../timing/legEstimates';
import { mealAt, mealHours } from '../timing/meals';
import { minutesOn } from '../timing/moments';
import type { DayStop, OfflineDayPlan } from '../timing/timing.types';
import { shortestVisitOf } from '../timing/visits';
import { evaluateOrder, visitStop } from './evaluateOrder';
import { isWorthwhile, optimizeDayOrder } from './optimizeDayOrder';
import { optimizerInputFromPlan } from './optimizerInput';
import {
  buildModel,
  MIN_ENTRY_BEFORE_CLOSE_MINUTES,
  type OptimizerStop,
  type TravelMatrix,
} from './routeModel';

/** How much later than now one may be back for the night, in minutes. */
const LATER = 15;
/** So much earlier one eats for a better order: where lunch is at two, nobody sits down at noon. */
const EARLIER_MEAL = 60;
/** Nobody begins a day by waiting so long at a door. */
const LONG_WAIT_SECONDS = 75 * 60;
/** What a better order may add to the waits of a day, unless it saves as much on the way. */
const SHORT_WAIT_SECONDS = 30 * 60;
/** When a day begins that has no plan. */
const MORNING = 540;
/** Where one is after that hour, one is for the lights or the music. */
const EVENING = 1080;

/** A stop, and when one is there as the day goes now. */
interface Visit extends OptimizerStop {
  from: number;
  to: number;
}

/** Trains leave when they leave, lunch stays lunch, and what is for the evening stays there. */
function atItsHour(known: OptimizerStop, { stop, arrival }: ScheduledVisit): Visit {
  const { planned, role } = stop;
  const stay = shortestVisitOf(stop);
  const from = planned?.from ?? minutesOn(stop, arrival.at);
  const to = planned?.to ?? from + stay;
  const visit = { visitMinutes: to - from, ...known, from, to };
  if (visit.bookingMinutes !== undefined) return visit;
  if (role === 'hub') return { ...visit, bookingMinutes: from };
  const open = visit.windows ?? [[0, Infinity]];
  if (role === 'table') {
    const [first, last] = mealAt(from);
    return { ...visit, windows: mealHours(open, [[Math.max(first, from - EARLIER_MEAL), last]]) };
  }
  const earliest = planned && from >= EVENING ? EVENING : 0;
  const sooner = stay - MIN_ENTRY_BEFORE_CLOSE_MINUTES;
  return {
    ...visit,
    windows: open.map(([opens, closes]) => [Math.max(opens, earliest), closes - sooner]),
  };
}

/** What isn't on the map counts as beside the stop before it. */
function onMap(stops: DayStop[]): DayStop[] {
  const isPlaced = (stop: DayStop) => !Number.isNaN(stop.latitude);
  return stops.map((stop, i) => {
    const near = stops.slice(0, i + 1).findLast(isPlaced) ?? stops.find(isPlaced);
    return { ...stop, latitude: near?.latitude ?? 0, longitude: near?.longitude ?? 0 };
  });
}

function secondsBetween(one: OptimizerStop, other: OptimizerStop, mode: string): number {
  const [from, to] = [one, other].map(({ lat, lng }) => ({ latitude: lat, longitude: lng }));
  return estimateLegSeconds(from, to, legModeOf(metresBetween(from, to), mode));
}

/** From where one wakes up to where one sleeps. */
function visitsOf(plan: OfflineDayPlan, sleep: DayItinerary['location_for_sleep']): Visit[] {
  const schedule = daySchedule(plan).filter(({ stop }) => stop.role !== 'night');
  const [start] = plan.stops;
  const bed = typeof sleep === 'string' ? null : positionOf(sleep);
  const night = { ...start, ...bed, stopKey: 'night' };
  const stops = onMap([start, ...schedule.map(({ stop }) => stop), night]);
  const tddIds = stops.map(({ stopKey }) => stopKey);
  const { stops: known } = optimizerInputFromPlan({ ...plan, stops }, { tddIds });
  const [first, last] = [known[0], known[known.length - 1]];
  const visits = schedule.map((visit, i) => atItsHour(known[i + 1], visit));
  const minutes = (one: OptimizerStop, other: OptimizerStop) =>
    secondsBetween(one, other, plan.transportMode) / 60;
  const leaves = Math.min(
    ...visits.map(
      (visit, i) => (schedule[i].stop.planned ? visit.from : MORNING) - minutes(first, visit),
    ),
  );
  const back = Math.max(...visits.map((visit) => visit.to + minutes(visit, last)));
  const backBy = { bookingMinutes: 0, bookingLatestMinutes: back + LATER };
  return [
    { ...first, visitMinutes: 0, from: leaves, to: leaves },
    ...visits,
    { ...last, ...backBy, from: back, to: back },
  ];
}

/** The best order from one fixed stop to the next. */
function orderRun(run: Visit[], mode: string) {
  const ids = run.map(({ id }) => id);
  const seconds = run.map((from) => run.map((to) => secondsBetween(from, to, mode)));
  const matrix: TravelMatrix = { stopIds: ids, seconds, meters: [] };
  const input = { stops: run, matrix, dayStartMinutes: run[0].from };
  const { stops, startSeconds } = buildModel(input);
  const waitsFor = stops.map((stop, i) => {
    const arrival = startSeconds + stops[0].visitSeconds + seconds[0][i];
    return visitStop(stop, arrival).begins - arrival > LONG_WAIT_SECONDS;
  });
  matrix.noRoute = ids.flatMap((_, i): [number, number][] => (waitsFor[i] ? [[0, i]] : []));
  const model = buildModel(input);
  const read = (order: string[]) => {
    const places = order.map((id) => ids.indexOf(id));
    const day = evaluateOrder(model, places);
    const missed = ids.filter((_, i) => day.alertAt[i] || (i === places[1] && waitsFor[i]));
    // Free time before the evening is a rest, and none of the waits.
    const waits = day.waitAt.filter((_, i) => run[i].from < EVENING);
    return { order, day, missed, waits: waits.reduce((sum, wait) => sum + wait, 0) };
  };
  const given = read(ids);
  const savedBy = ({ day }: typeof given) => given.day.travel - day.travel;
  const { order, alternatives } = optimizeDayOrder(input);
  const better = [order, ...alternatives]
    .map(read)
    .filter(({ day }) => isWorthwhile(day, given.day));
  const found =
    better.find((one) => one.waits - given.waits <= Math.max(savedBy(one), SHORT_WAIT_SECONDS)) ??
    // Open doors are worth any wait.
    better.find(({ missed }) => missed.length < given.missed.length) ??
    given;
  return {
    order: found.order.slice(1),
    isBetter: found !== given,
    savedSeconds: savedBy(found),
    mended: given.missed.filter((id) => !found.missed.includes(id)),
  };
}

/**
 * Looks for a better order of a day's stops, which are named by their keys. Nothing passes a station,
 * and lunch stays lunch.
 */
export function orderPlan(plan: OfflineDayPlan, sleep: DayItinerary['location_for_sleep']) {
  const visits = visitsOf(plan, sleep);
  const fixed = visits.flatMap((visit, i) => (visit.fixed ? i : []));
  const runs = fixed
    .slice(1)
    .map((end, i) => orderRun(visits.slice(fixed[i], end + 1), plan.transportMode));
  return {
    order: runs.flatMap(({ order }) => order),
    isBetter: runs.some(({ isBetter }) => isBetter),
    savedSeconds: runs.reduce((sum, { savedSeconds }) => sum + savedSeconds, 0),
    mended: runs.flatMap(({ mended }) => mended),
  };
}
