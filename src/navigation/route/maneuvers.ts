import type { TurnType as StreetTurn } from '@/wording/turnTypeOf';
import {
  calculateBearing,
  metresBetween,
  type Position,
  turnBetween,
} from '@/trips/facts/position';

import type { FollowedRoute } from './followedRoute';
import type { instructionTexts } from './instructionTexts';
import type { NavigationStep } from './navigationRoute.types';
import { type PlacedStep, sentenceWithNext } from './steps';

export type TurnType = StreetTurn | 'ferry' | 'arrive';

export interface NavigationManeuver {
  instructionKey: keyof typeof instructionTexts.rows;
  /** Along the way, from the traveller. */
  distanceMeters: number;
  turnType: TurnType;
  /** Tells one turn from the next. A new way may lead to the same. */
  id: string;
  /** Only where the route has instructions. */
  instruction?: string;
  parts?: NavigationStep['parts'];
  /** Turned onto. */
  street?: string | null;
  /** Followed now. */
  currentStreet?: string | null;
  /** What comes after it. One that follows at once is part of the instruction too. */
  then?: { turnType: TurnType; label: string; id: string; isAtOnce: boolean } | null;
}

/** By how far the direction changes: to the right is positive. */
export function getTurnType(degrees: number): TurnType {
  const turn = turnBetween(0, degrees);
  const size = Math.abs(turn);
  if (size < 15) return 'straight';
  if (size >= 160) return 'u_turn';
  const side = turn > 0 ? 'right' : 'left';
  if (size < 45) return `slight_${side}`;
  return size < 120 ? side : `sharp_${side}`;
}

/** On the water. A ship keeps to no line. */
export const isFerry = ({ maneuver }: Pick<NavigationStep, 'maneuver'>): boolean =>
  !!maneuver?.startsWith('ferry');

const SLIGHT = ['keep', 'fork', 'ramp', 'roundabout', 'turn-slight'];

export function maneuverToTurnType(maneuver: string | null): Exclude<TurnType, 'arrive'> {
  if (isFerry({ maneuver })) return 'ferry';
  const side = /-(left|right)$/.exec(maneuver ?? '')?.[1] as 'left' | 'right' | undefined;
  if (!maneuver || !side) return 'straight';
  const kind = maneuver.slice(0, -side.length - 1);
  if (SLIGHT.includes(kind)) return `slight_${side}`;
  if (kind === 'turn-sharp') return `sharp_${side}`;
  if (kind === 'uturn') return 'u_turn';
  return kind === 'turn' ? side : 'straight';
}

const idOf = ({ latitude, longitude }: Position, turn = ''): string =>
  `${latitude.toFixed(5)} ${longitude.toFixed(5)} ${turn}`;

/** A turn so soon after another comes too early for a word of its own. */
const AT_ONCE_M = 40;

/** The instruction that is next at a point of the route. Null when all are behind. */
function getStepManeuver({ along, steps }: FollowedRoute, at: number): NavigationManeuver | null {
  // The first one is where the route starts. One at this very corner is still to be carried out.
  const next = steps.findIndex(({ pathIndex }, i) => i > 0 && pathIndex >= at);
  if (next < 0) return null;
  const { maneuver, pathIndex, street } = steps[next];
  const turnType = maneuverToTurnType(maneuver);
  const after = steps[next + 1] as PlacedStep | undefined;
  const turnAfter = maneuverToTurnType(after?.maneuver ?? null);
  const then = after && {
    turnType: turnAfter,
    label: after.street ?? after.text,
    id: idOf(after.location, turnAfter),
    isAtOnce: along[after.pathIndex] - along[pathIndex] <= AT_ONCE_M,
  };
  const { text, parts } =
    then?.isAtOnce && turnAfter !== 'straight'
      ? sentenceWithNext(steps[next], turnAfter)
      : steps[next];
  return {
    instructionKey: `navigation.turn_${turnType}`,
    distanceMeters: along[pathIndex] - along[Math.max(0, at)],
    turnType,
    id: idOf(steps[next].location, turnType),
    instruction: text,
    parts,
    street,
    currentStreet: steps.slice(0, next).findLast((step) => step.street)?.street ?? null,
    then,
  };
}

const arrival = ({ path, along }: FollowedRoute, from: number): NavigationManeuver => ({
  instructionKey: 'navigation.arrive_destination',
  distanceMeters: along[path.length - 1] - along[from],
  turnType: 'arrive',
  id: idOf(path[path.length - 1]),
});

/** The next turn as the line itself shows it: the first place that leads another way than here. */
function getTurnOfLine(route: FollowedRoute, at: number, minTurn = 15): NavigationManeuver {
  const { path, along } = route;
  const end = path.length - 1;
  const from = Math.max(0, Math.min(at, end));
  const maneuver = (
    turnType: TurnType,
    pathIndex: number,
    instructionKey: NavigationManeuver['instructionKey'],
  ) => ({
    instructionKey,
    distanceMeters: along[pathIndex] - along[from],
    turnType,
    id: idOf(path[pathIndex]),
  });
  if (at >= end - 1) return arrival(route, from);
  const ahead = calculateBearing(path[from], path[from + 1]);
  for (let i = from + 1; i < end; i++) {
    const turn = turnBetween(ahead, calculateBearing(path[i], path[i + 1]));
    if (Math.abs(turn) < minTurn) continue;
    const type = getTurnType(turn) as Exclude<TurnType, 'arrive'>;
    return maneuver(type, i, `navigation.turn_${type}`);
  }
  return maneuver('straight', end, 'navigation.continue_straight');
}

export function getNextManeuver(route: FollowedRoute, at: number): NavigationManeuver | null {
  if (route.path.length < 2) return null;
  // Behind the last instruction a road may bend, but there is no turn to take.
  return route.steps.length > 1
    ? (getStepManeuver(route, at) ?? arrival(route, Math.max(0, at)))
    : getTurnOfLine(route, at);
}

const LOOK_AHEAD_M = 25;

/** Where the route leads from here. Null at its end. */
export function routeBearingAhead({ path, along }: FollowedRoute, at: number): number | null {
  if (at < 0 || at >= path.length - 1) return null;
  let to = at + 1;
  while (to < path.length - 1 && along[to] - along[at] < LOOK_AHEAD_M) to++;
  return metresBetween(path[at], path[to]) ? calculateBearing(path[at], path[to]) : null;
}
