import { getCurrentLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';

import { distanceAhead } from '../route/distanceAhead';
import { instructionTexts } from '../route/instructionTexts';
import type { NavigationManeuver } from '../route/maneuvers';
import type { NavigationState } from './navigationEngine';

/** From so many metres on a turn is said: early, soon and now. */
const LEVELS = [50, 200, 500];
const MIN_GAP_MS = 5000;
/** What was said a little before a level needs no repeating there. */
const SAID_BEFORE = 1.5;

type Told = Pick<
  NavigationState,
  'isTracking' | 'isRecalculating' | 'hasArrived' | 'progress' | 'nextManeuver' | 'lastMile'
>;

interface Prompt {
  text: string;
  /** Can't wait for the one before to end. */
  urgent?: boolean;
}

/** A bend that only the line shows is no turn. */
const isWorthSaying = ({ instruction, turnType }: NavigationManeuver): boolean =>
  !!instruction || !/^(straight|slight_|arrive)/.test(turnType);

/**
 * Chooses what a good passenger would say now, if anything: each turn in time, nothing twice, and not
 * one sentence into the next.
 */
export function createPrompts(say: (text: string) => void) {
  let lastSaid = -Infinity;
  /** How near each turn was when it was last said. A position that jumps brings turns back. */
  const levels = new Map<string, number>();
  /** What was told since the traveller was last on the way: it is told once. */
  const told = new Set<string>();

  function tell({ text, urgent = false }: Prompt): boolean {
    if (!urgent && clock.now() - lastSaid < MIN_GAP_MS) return false;
    say(text);
    lastSaid = clock.now();
    return true;
  }

  function tellOnce(name: string, prompt: Prompt): void {
    if (!told.has(name) && tell(prompt)) told.add(name);
  }

  function tellTurn(maneuver: NavigationManeuver): void {
    // Whoever is at the corner turns already.
    if (maneuver.distanceMeters < 1) return;
    const turn = `${maneuver.pathIndex} ${maneuver.instruction}`;
    const reached = LEVELS.find((metres) => maneuver.distanceMeters <= metres);
    if (!reached || reached >= (levels.get(turn) ?? Infinity) || !isWorthSaying(maneuver)) return;
    const distance = distanceAhead(getCurrentLocale(), maneuver.distanceMeters);
    const instruction = maneuver.instruction ?? instructionTexts.t(maneuver.instructionKey);
    const text = instructionTexts.t('navigation.voice_in', { distance, instruction });
    if (!tell({ text, urgent: reached === LEVELS[0] })) return;
    levels.set(
      turn,
      LEVELS.find((metres) => maneuver.distanceMeters <= metres * SAID_BEFORE) ?? reached,
    );
  }

  return (
    { isTracking, isRecalculating, hasArrived, progress, nextManeuver, lastMile }: Told,
    /** Of the last stretch, where no road leads. */
    lastMileText: string | null = null,
  ): void => {
    if (hasArrived)
      return tellOnce('arrived', { text: instructionTexts.t('navigation.arrived'), urgent: true });
    if (!isTracking) return;
    if (isRecalculating)
      return tellOnce('recalculating', { text: instructionTexts.t('navigation.recalculating') });
    if (progress?.isOffRoute)
      return tellOnce('off-route', { text: instructionTexts.t('navigation.off_route') });
    if (lastMile) {
      if (lastMileText) tellOnce('last-mile', { text: lastMileText });
      return;
    }
    told.clear();
    if (nextManeuver) tellTurn(nextManeuver);
  };
}
