import { evaluateOrder, type OrderEvaluation } from './evaluateOrder';
import { buildModel, type OptimizerInput, type RouteModel } from './routeModel';

/** Orders compare by their alerts, then by travel, then by waiting. */
export interface OrderScore {
  /** Stops that are reached too late, or on a day on which they are closed. */
  alerts: number;
  travelSeconds: number;
  waitSeconds: number;
  distanceMeters: number;
}

export const scoreOf = ({ alerts, travel, wait, meters }: OrderEvaluation): OrderScore => ({
  alerts,
  travelSeconds: travel,
  waitSeconds: wait,
  distanceMeters: Math.round(meters),
});

function placesOf({ stops }: RouteModel, order: readonly string[]): number[] {
  const places = order.map((id) => stops.findIndex((stop) => stop.id === id));
  const isWhole = new Set(places).size === stops.length && !places.includes(-1);
  if (!isWhole || order.length !== stops.length)
    throw new Error('routeOptimizer: order must list every stop once');
  return places;
}

/** How a day goes that visits the stops in this order of their ids. */
export function scoreOrder(input: OptimizerInput, order: readonly string[]): OrderScore {
  const model = buildModel(input);
  return scoreOf(evaluateOrder(model, placesOf(model, order)));
}

/** Whether a day in the order of `a` goes better than in that of `b`. */
export const isBetterScore = (a: OrderScore, b: OrderScore): boolean =>
  (a.alerts - b.alerts || a.travelSeconds - b.travelSeconds || a.waitSeconds - b.waitSeconds) < 0;
