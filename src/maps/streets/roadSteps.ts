import type { Position } from '@/trips/facts/position';

import { calculateBearing } from '../routes/distances';
import { sameStreet } from './sameStreet';
import type { RoadGraph, RoadRouteStep, TurnType } from './street.types';
import { turnTypeOf } from './turnTypeOf';

/** A shorter stretch between two on one street isn't worth a word. */
export const STEP_BLIP_M = 40;

const bearing = (from: Position, to: Position) =>
  calculateBearing(from.latitude, from.longitude, to.latitude, to.longitude);

function lengthen(step: RoadRouteStep, by: { distance: number; duration: number }): void {
  step.distance += by.distance;
  step.duration += by.duration;
}

/** Joins what a traveller would call one street. */
function mergeSteps(steps: RoadRouteStep[]): RoadRouteStep[] {
  const merged: RoadRouteStep[] = [];
  for (let i = 0; i < steps.length; i++) {
    const step = steps[i];
    const last = merged[merged.length - 1];
    const next = steps[i + 1];
    const isBlip = step.distance < STEP_BLIP_M && next && last?.street;
    if (isBlip && sameStreet(last.street, next.street)) {
      lengthen(last, step);
      lengthen(last, next);
      i++;
    } else if (last && step.street && sameStreet(last.street, step.street)) lengthen(last, step);
    else merged.push(step);
  }
  return merged;
}

/** A step for each street along the edges of a route. */
export function roadSteps(
  { names, edgeName, length }: RoadGraph,
  seconds: Float64Array,
  edges: number[],
  path: Position[],
  preferAlternateNames: boolean,
): RoadRouteStep[] {
  const steps: RoadRouteStep[] = [];
  const begin = (street: string | null, turnType: TurnType, location: Position) =>
    steps.push({ street, turnType, location, distance: 0, duration: 0 });
  edges.forEach((edge, i) => {
    const [name, alternate] = names[edgeName[edge]] ?? [];
    const street = (preferAlternateNames && alternate) || name || null;
    const step = steps[steps.length - 1];
    if (!step) begin(street, 'start', path[0]);
    else if (street && !sameStreet(street, step.street)) {
      if (!step.street && steps.length === 1) step.street = street;
      else {
        const turn = turnTypeOf(bearing(path[i - 1], path[i]), bearing(path[i], path[i + 1]));
        begin(street, turn, path[i]);
      }
    }
    lengthen(steps[steps.length - 1], { distance: length[edge], duration: seconds[edge] });
  });
  return mergeSteps(steps);
}
