/*
 * Turns a day into a model, has it solved, and proposes the result only if it beats the given
 * order by enough. Stops are numbered by their given places throughout, so an order is a list of
 * old places, and ids come back only in the result. The number of movable stops picks the solver,
 * and evaluateOrder measures the given order and the solver's results alike. Where nothing is
 * proposed, the given order is returned, with other good orders beside it if there are some.
 */
import { evaluateOrder, type OrderEvaluation } from './evaluateOrder';
import { buildModel, type OptimizerInput, type RouteModel } from './routeModel';
import { type OrderScore, scoreOf } from './scoreOrder';
import { solveExact } from './solveExact';
import { solveHeuristic } from './solveHeuristic';

/**
 * Counts only stops that may move: the first, the last and those of the journey are left out.
 */
export const EXACT_MAX_MOVABLE = 8;
/** Nobody changes a day for less travel than this, in seconds and as a share of it. */
export const MIN_SAVING_SECONDS = 300;
/**
 * Above 6000 s of travel this share asks for more than the 300 s do: at 10,000 s, 500 must be
 * saved.
 */
export const MIN_SAVING_FRACTION = 0.05;

type MoveReason = 'closes_earlier' | 'opens_later' | 'kept_booking' | 'shorter_travel';

/**
 * Places count from 0, the start of the day included.
 */
export interface OrderMove {
  id: string;
  from: number;
  to: number;
  reasons: MoveReason[];
}

export interface DayOrderResult {
  /** As it was given when nothing better is proposed. */
  order: string[];
  improved: boolean;
  before: OrderScore;
  /**
   * Equal to `before` when nothing is proposed.
   */
  after: OrderScore;
  moves: OrderMove[];
  /** Some of the travel is not measured. */
  timesEstimated: boolean;
  /** Other good orders, two at most. */
  alternatives: string[][];
  /** Every order has a leg that nobody can travel. */
  infeasible: boolean;
}

/**
 * Fewer impassable legs or alerts win at any length of travel, and more of them lose. Only when
 * both are equal does travel count. Waiting is left out, so a shorter wait alone changes nothing.
 */
export function isWorthwhile(result: OrderEvaluation, given: OrderEvaluation): boolean {
  if (result.noRoute !== given.noRoute) return result.noRoute < given.noRoute;
  if (result.alerts !== given.alerts) return result.alerts < given.alerts;
  const saved = given.travel - result.travel;
  return saved >= MIN_SAVING_SECONDS && saved >= MIN_SAVING_FRACTION * given.travel;
}

function movesOf(
  { stops }: RouteModel,
  order: number[],
  before: OrderEvaluation,
  after: OrderEvaluation,
): OrderMove[] {
  const reasonsFor = (stop: number, to: number): MoveReason[] => {
    // A booked stop that is still reached too late gets no reason here, and so falls back to the
    // shorter travel.
    if (stops[stop].isBooked) return after.alertAt[stop] ? [] : ['kept_booking'];
    // `stop` is also the old place, so a smaller `to` means an earlier visit.
    if (to < stop && before.alertAt[stop] && !after.alertAt[stop]) return ['closes_earlier'];
    return to > stop && before.waitAt[stop] > 0 ? ['opens_later'] : [];
  };
  // The value is the old place and the index the new one: 0, 2, 1, 3 moves stop 2 to place 1 and
  // stop 1 to place 2.
  return order.flatMap((from, to) => {
    if (from === to) return [];
    const reasons = reasonsFor(from, to);
    return {
      id: stops[from].id,
      from,
      to,
      reasons: reasons.length ? reasons : ['shorter_travel' as const],
    };
  });
}

/** Proposes a better order for a day, when there is one that is worth the change, and says why. */
export function optimizeDayOrder(input: OptimizerInput): DayOrderResult {
  const model = buildModel(input);
  const { stops } = model;
  const given = stops.map((_, i) => i);
  const before = evaluateOrder(model, given);
  const idsOf = (order: number[]) => order.map((i) => stops[i].id);
  const asGiven: DayOrderResult = {
    order: idsOf(given),
    improved: false,
    before: scoreOf(before),
    after: scoreOf(before),
    moves: [],
    timesEstimated: before.isEstimated,
    alternatives: [],
    infeasible: before.noRoute > 0,
  };
  const movable = stops.filter(({ isFixed }) => !isFixed).length;
  // With one movable stop or none there is a single order, so the given one also tells whether the
  // day is feasible.
  if (movable < 2) return asGiven;

  const solve = movable <= EXACT_MAX_MOVABLE ? solveExact : solveHeuristic;
  // The solver's orders are measured again, and those with an impassable leg dropped, so none is
  // proposed or offered as an alternative.
  const results = solve(model).filter((order) => !evaluateOrder(model, order).noRoute);
  if (!results.length) return { ...asGiven, infeasible: true };

  // Relies on the solver to put its best order first.
  const [best] = results;
  const after = evaluateOrder(model, best);
  const improved = isWorthwhile(after, before);
  const isGiven = (order: number[]) => order.every((stop, i) => stop === i);
  // The best order is left out only when it is proposed. Otherwise it stays here as the first
  // alternative, unless it is the given order.
  const alternatives = results
    .filter((order) => !isGiven(order) && !(improved && order === best))
    .slice(0, 2)
    .map(idsOf);
  // A given order with an impassable leg would have lost to the best one, so here it can be
  // travelled.
  if (!improved) return { ...asGiven, alternatives, infeasible: false };
  return {
    order: idsOf(best),
    improved,
    before: scoreOf(before),
    after: scoreOf(after),
    moves: movesOf(model, best, before, after),
    timesEstimated: before.isEstimated || after.isEstimated,
    alternatives,
    infeasible: false,
  };
}
