import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import type { Journey } from '../engine/navigationEngine';
import type { GoalHours } from '../map/guidance';
import { type GuidedMode, normalizeTravelMode } from '../panels/travelModes';
import { loadGoalHours } from './loadGoalHours';
import { loadJourney } from './loadJourney';
import type { NavigationGoal } from './navigationGoal';

/** The screen slides in before heavy work begins. */
const OPENING_MS = 600;

const led = (journey: Journey, mode: GuidedMode): Journey => ({
  ...journey,
  mode,
  isByTransit: false,
});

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
      setJourney((shown) => found ?? (shown && mode ? led(shown, mode) : shown) ?? null);
  });
  useEffect(() => whileCurrent((isCurrent) => void load(isCurrent)), [mode, attempt]);

  const lookAgain = () => setAttempt((count) => count + 1);
  /** What the phone found by itself, or didn't, the backend may know better. */
  const onOnline = useEffectEvent(() => {
    if (!journey || journey.route.isOffline) lookAgain();
  });
  useEffect(
    () => network.onChange((now, before) => void (now.online && !before.online && onOnline())),
    [],
  );

  const loadRest = useEffectEvent(() => {
    loadGoalHours(goal).then(setHours, (error) => {
      console.log('[NavigationScreen] Failed to load closing info:', error);
      setHours({ hours: null, timezone: null });
    });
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
      lookAgain();
    },
  };
}
