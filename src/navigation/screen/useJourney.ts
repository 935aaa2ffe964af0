import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { clock } from '@/platform/clock/clock';

import type { Journey } from '../engine/navigationEngine';
import type { GoalHours } from '../map/guidance';
import { normalizeTravelMode } from '../panels/travelModes';
import { loadGoalHours } from './loadGoalHours';
import { loadJourney } from './loadJourney';
import type { NavigationGoal } from './navigationGoal';

/** The screen slides in before heavy work begins. */
const OPENING_MS = 600;

/** The way to a goal. Undefined while the first one is looked for, null when there is none. */
export function useJourney(goal: NavigationGoal) {
  const [mode, setMode] = useState(goal.mode);
  const [journey, setJourney] = useState<Journey | null | undefined>();
  const [hours, setHours] = useState<GoalHours | null>(null);
  const [attempt, setAttempt] = useState(0);

  const load = useEffectEvent(async (isCurrent: () => boolean) => {
    const found = await loadJourney(goal, mode, journey ?? null).catch((error) => {
      console.error('[NavigationScreen] Failed to load route:', error);
      return null;
    });
    // A way that is shown stays when no other is found.
    if (isCurrent())
      setJourney((shown) => found ?? (shown && { ...shown, mode: mode ?? shown.mode }) ?? null);
  });
  useEffect(() => whileCurrent((isCurrent) => void load(isCurrent)), [mode, attempt]);

  const loadRest = useEffectEvent(() => {
    loadGoalHours(goal).then(setHours, (error) =>
      console.log('[NavigationScreen] Failed to load closing info:', error),
    );
  });
  const { trip } = goal;
  const warmUp = useEffectEvent(() => {
    // Read now, they are there when the network isn't.
    if (trip) roadGraphStore.getRoadGraph(trip).catch(() => undefined);
  });
  useEffect(() => {
    loadRest();
    return clock.after(OPENING_MS, () => warmUp());
  }, []);

  return {
    journey,
    hours,
    mode: normalizeTravelMode(mode ?? journey?.mode),
    setMode,
    retry() {
      setJourney(undefined);
      setAttempt((count) => count + 1);
    },
  };
}
