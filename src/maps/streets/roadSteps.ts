/*
 * Turns the edges of a route into directions, one step for each stretch on a street. The edges are
 * taken in order and add their metres and seconds to the newest step, and a new step begins where
 * the named street or the ferry changes. A second pass then joins steps and lengthens those
 * objects in place. The path must hold one position more than there are edges, since edge i runs
 * from position i to i + 1.
 */
import { calculateBearing, type Position } from '@/trips/facts/position';

import type { RoadGraph, RoadRouteStep } from './street.types';
import { turnTypeOf } from '@/wording/turnTypeOf';

/** A shorter stretch between two on one street isn't worth a word. */
export const STEP_BLIP_M = 40;
/** Marks that one map writes in a street's name and another leaves out. */
const MARKS = /[\s\-\u2010-\u2015.・·]/g;

const plainName = (name: string) => name.toLowerCase().replace(MARKS, '');

const sameStreet = (a: string | null, b: string | null): boolean =>
  a === b || (!!a && !!b && plainName(a) === plainName(b));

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
    const isBlip = step.distance < STEP_BLIP_M && !step.isFerry && next && last?.street;
    // 200 m on one street, 30 m on another and 100 m on the first again become one step of 330 m.
    // Skipping the third keeps it from being counted twice.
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
  { names, edgeName, length, flags, classes }: RoadGraph,
  seconds: Float64Array,
  edges: number[],
  path: Position[],
  preferAlternateNames: boolean,
): RoadRouteStep[] {
  const steps: RoadRouteStep[] = [];
  const ferry = classes.indexOf('ferry');
  const begin = (step: Pick<RoadRouteStep, 'street' | 'turnType' | 'location' | 'isFerry'>) =>
    steps.push({ ...step, distance: 0, duration: 0 });
  edges.forEach((edge, i) => {
    // A road without a name has -1 here, which finds no entry and leaves the street null. Such an
    // edge extends the step before it, unless a ferry begins or ends.
    const [name, alternate] = names[edgeName[edge]] ?? [];
    const street = (preferAlternateNames && alternate) || name || null;
    const step = steps[steps.length - 1];
    const isFerry = ferry >= 0 && flags[edge] >> 3 === ferry;
    if (!step) begin({ street, turnType: 'start', location: path[0], isFerry });
    else if (isFerry !== step.isFerry || (street && !sameStreet(street, step.street))) {
      // A route that sets out on unnamed edges gives its first step the first name it meets.
      if (!step.street && steps.length === 1 && isFerry === step.isFerry) step.street = street;
      else {
        const turn = turnTypeOf(
          calculateBearing(path[i - 1], path[i]),
          calculateBearing(path[i], path[i + 1]),
        );
        begin({ street, turnType: turn, location: path[i], isFerry });
      }
    }
    lengthen(steps[steps.length - 1], { distance: length[edge], duration: seconds[edge] });
  });
  return mergeSteps(steps);
}
