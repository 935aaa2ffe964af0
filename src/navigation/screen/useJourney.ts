import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
import { whileCurrent } from '@/core/tools/latest';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import { roadGraphStore } from '@/maps/streets/streetFiles';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { network } from '@/platform/network/network';

import type { Journey } from '../engine/navigationEngine';
import { type GuidedMode, normalizeTravelMode } from '../panels/travelModes';
import { fetchServerRoute } from '../route/serverRoute';
import { loadGoalHours } from './loadGoalHours';
import { loadJourney } from './loadJourney';
import type { NavigationGoal } from './navigationGoal';

/** The screen slides in before heavy work begins. */
const OPENING_MS = 600;
/** A connected phone may have got no answer, and is led on its own streets. */
const ASK_AGAIN_MS = 20_000;
const FRESH_MS = 60_000;

const led = (journey: Journey, mode: GuidedMode): Journey => ({
  ...journey,
  mode,
  isByTransit: false,
});

/** The way to a goal. Undefined while the first one is looked for, null when there is none. */
export function useJourney(goal: NavigationGoal) {
  const [mode, setMode] = useState(goal.mode);
  const [journey, setJourney] = useState<Journey | null | undefined>();
  const { data: hours = null } = useLoaded(() => loadGoalHours(goal), null);
  const [attempt, setAttempt] = useState(0);
  /** The phone found the way that is followed now by itself, or knew no other one. */
  const isOwnWay = useRef(false);

  function followed(found: Journey): Journey {
    const { route, findWay } = found;
    isOwnWay.current = route.isOffline;
    if (!findWay) return found;
    return {
      ...found,
      async findWay(from) {
        const way = await findWay(from);
        isOwnWay.current = way?.isOffline ?? true;
        return way;
      },
    };
  }

  const load = useEffectEvent(async (isCurrent: () => boolean) => {
    const found = await loadJourney(goal, mode, journey ?? null).catch((error) => {
      console.error('[NavigationScreen] Failed to load route:', error);
      return null;
    });
    // A way that is shown stays when no other is found.
    if (isCurrent())
      setJourney(
        (shown) => (found && followed(found)) ?? (shown && mode ? led(shown, mode) : shown) ?? null,
      );
  });
  useEffect(() => whileCurrent((isCurrent) => void load(isCurrent)), [mode, attempt]);

  const lookAgain = () => setAttempt((count) => count + 1);
  /** What the phone found by itself, or didn't, the backend may know better. */
  useOnReconnect(() => {
    if (!journey || isOwnWay.current) lookAgain();
  });
  const askBackend = useEffectEvent(async (isCurrent: () => boolean) => {
    if (!journey || !goal.at || !isOwnWay.current || !network.state().online) return;
    const at = await location.lastKnown(FRESH_MS);
    const route = at && (await fetchServerRoute(at, goal.at, journey.mode));
    if (!isCurrent() || route?.source !== 'server') return;
    isOwnWay.current = false;
    setJourney((shown) => (shown === journey ? { ...journey, route } : shown));
  });
  useEffect(
    () => whileCurrent((isCurrent) => clock.every(ASK_AGAIN_MS, () => void askBackend(isCurrent))),
    [],
  );

  const { trip } = goal;
  const warmUp = useEffectEvent(() => {
    // Read now, they are there when the network isn't.
    if (trip) roadGraphStore.getRoadGraph(trip).catch(() => undefined);
  });
  useEffect(() => clock.after(OPENING_MS, () => warmUp()), []);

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
