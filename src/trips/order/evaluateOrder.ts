import type { RouteModel } from './routeModel';

/** What an order costs. The first difference decides, from top to bottom. */
export interface OrderCost {
  /** Legs that nobody can travel. */
  noRoute: number;
  /** Stops that are reached too late, or on a day on which they are closed. */
  alerts: number;
  travel: number;
  wait: number;
}

export interface OrderEvaluation extends OrderCost {
  meters: number;
  isEstimated: boolean;
  /** By stop: whether it raises an alert, and how long the traveller waits there. */
  alertAt: boolean[];
  waitAt: number[];
}

/** Below 0 when `a` is the better one. */
export const compareCosts = (a: OrderCost, b: OrderCost): number =>
  a.noRoute - b.noRoute || a.alerts - b.alerts || a.travel - b.travel || a.wait - b.wait;

/** When the visit begins for somebody who arrives then, and whether that is too late. */
export function visitStop({ entries }: RouteModel['stops'][number], arrival: number) {
  const entry = entries?.find(([, last]) => arrival <= last);
  return { begins: Math.max(arrival, entry?.[0] ?? 0), isLate: !!entries && !entry };
}

export function evaluateOrder(
  { stops, legs, startSeconds }: RouteModel,
  order: readonly number[],
): OrderEvaluation {
  const cost: OrderEvaluation = {
    noRoute: 0,
    alerts: 0,
    travel: 0,
    wait: 0,
    meters: 0,
    isEstimated: false,
    alertAt: stops.map(() => false),
    waitAt: stops.map(() => 0),
  };
  // Where the day starts, nobody has to be let in.
  let time = startSeconds + (stops[order[0]]?.visitSeconds ?? 0);
  order.slice(1).forEach((at, i) => {
    const leg = legs[order[i]][at];
    const arrival = time + leg.seconds;
    const { begins, isLate } = visitStop(stops[at], arrival);
    cost.noRoute += leg.isForbidden ? 1 : 0;
    cost.alerts += isLate ? 1 : 0;
    cost.travel += leg.seconds;
    cost.wait += begins - arrival;
    cost.meters += leg.meters;
    cost.isEstimated ||= leg.isEstimated;
    cost.alertAt[at] = isLate;
    cost.waitAt[at] = begins - arrival;
    time = begins + stops[at].visitSeconds;
  });
  return cost;
}
