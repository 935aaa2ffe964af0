import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';

import { distanceAhead } from '../route/distanceAhead';
import { instructionTexts } from '../route/instructionTexts';
import type { NavigationManeuver } from '../route/maneuvers';
import { type TravelMode, travelOf } from '../route/travel';
import type { NavigationState } from './navigationEngine';

const MIN_GAP_MS = 5000;
/** What was said a little before a level needs no repeating there. */
const SAID_BEFORE = 1.5;
/** Who is on the way for a shorter time only crosses it. */
const CROSSING_MS = 20_000;

type Told = Pick<
  NavigationState,
  | 'isTracking'
  | 'isRecalculating'
  | 'isRejoining'
  | 'hasArrived'
  | 'progress'
  | 'nextManeuver'
  | 'lastMile'
  | 'mode'
  | 'route'
>;

interface Prompt {
  text: string;
  /** Can't wait for the one before to end. */
  urgent?: boolean;
}

/** Nobody says "in 190 metres". */
const spokenMetres = (metres: number): number =>
  metres < 100 ? metres : Math.round(metres / 50) * 50;

/** A bend that only the line shows is no turn. */
const isWorthSaying = ({ instruction, turnType }: NavigationManeuver): boolean =>
  !!instruction || !/^(straight|slight_|arrive)/.test(turnType);

/**
 * Chooses what a good passenger would say now, if anything: each turn in time, nothing twice, and not
 * one sentence into the next.
 */
export function createPrompts(say: (text: string) => void) {
  let lastSaid = -Infinity;
  let lastText = '';
  let lastTurn = '';
  /** How near each turn was when it was last said. A position that jumps brings turns back. */
  const levels = new Map<string, number>();
  /** Turns that were said with the one before. */
  const foretold = new Set<string>();
  /** What was told since the traveller was last on the way: it is told once. */
  const told = new Set<string>();
  let lastAstray = -Infinity;
  let route: Told['route'] | null = null;

  function tell({ text, urgent = false }: Prompt): boolean {
    if (text === lastText) return true;
    if (!urgent && clock.now() - lastSaid < MIN_GAP_MS) return false;
    say(text);
    lastSaid = clock.now();
    lastText = text;
    return true;
  }

  function tellOnce(name: string, prompt: Prompt): void {
    if (!told.has(name) && tell(prompt)) told.add(name);
  }

  /** A new way may begin with the same turn. Any other is news, though one came by there before. */
  function takeRoute(next: Told): void {
    if (next.route === route) return;
    route = next.route;
    const id = next.nextManeuver?.id ?? '';
    const level = levels.get(id);
    levels.clear();
    if (level) levels.set(id, level);
  }

  function tellTurn(maneuver: NavigationManeuver, mode: TravelMode): void {
    const { id, distanceMeters, then } = maneuver;
    // Whoever is at the corner turns already.
    if (distanceMeters < 1) return;
    const { turns } = travelOf(mode);
    const [now, soon] = turns;
    const reached = turns.find((metres) => distanceMeters <= metres);
    if (!reached || reached >= (levels.get(id) ?? Infinity) || !isWorthSaying(maneuver)) return;
    const distance = distanceAhead(getCurrentLocale(), spokenMetres(distanceMeters));
    const instruction = maneuver.instruction ?? instructionTexts.t(maneuver.instructionKey);
    const text = instructionTexts.t('navigation.voice_in', { distance, instruction });
    // So it was said of the turn before. A few steps on, the distance is another one.
    if (text === lastText && id !== lastTurn) return;
    if (!tell({ text, urgent: reached === now && !foretold.has(id) })) return;
    lastTurn = id;
    levels.set(id, turns.find((metres) => distanceMeters <= metres * SAID_BEFORE) ?? reached);
    if (!then?.isAtOnce) return;
    levels.set(then.id, soon);
    foretold.add(then.id);
  }

  return (
    now: Told,
    /** Where one is led straight, for want of a road. */
    straightText: string | null = null,
  ): void => {
    const { isTracking, isRecalculating, isRejoining, hasArrived, progress } = now;
    const { nextManeuver, lastMile } = now;
    if (hasArrived)
      return tellOnce('arrived', { text: instructionTexts.t('navigation.arrived'), urgent: true });
    if (!isTracking) return;
    if (isRecalculating)
      return tellOnce('recalculating', { text: instructionTexts.t('navigation.recalculating') });
    if (isRejoining || progress?.isOffRoute) lastAstray = clock.now();
    if (isRejoining || lastMile) {
      if (straightText) tellOnce('straight', { text: straightText });
      return;
    }
    if (progress?.isOffRoute)
      return tellOnce('off-route', { text: instructionTexts.t('navigation.off_route') });
    if (clock.now() - lastAstray > CROSSING_MS) told.clear();
    takeRoute(now);
    if (nextManeuver) tellTurn(nextManeuver, now.mode);
  };
}
