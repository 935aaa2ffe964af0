import { getKnownIsInChina } from '@/core/client/knownInChina';
import { session } from '@/core/session/session';
import { meansOfDay } from '@/maps/handOff/meansOfDay';

import type { Journey } from '../engine/navigationEngine';
import {
  findAnotherWay,
  getNavigationStartPosition,
  loadNavigationRoute,
} from '../route/loadNavigationRoute';
import { roadPartOf } from '../route/offRoad';
import { createRoadFileRouter } from '../route/streetRouter';
import type { TravelMode } from '../route/travel';
import { meansOfTravel } from './meansOfTravel';
import type { NavigationGoal } from './navigationGoal';

/** The way to a goal, and how to find another. Null when there is none. */
export async function loadJourney(
  { at: goal, isPinned, trip, dayId, stopIndex, isByTransit: wantsTransit }: NavigationGoal,
  /** Null for that of the day, or of the way before. */
  chosen: TravelMode | null,
  before: Journey | null,
): Promise<Journey | null> {
  if (!goal) return null;
  // Its maps are moved there, and a way on the phone's own streets would lead beside the road.
  const isInChina = await getKnownIsInChina();
  const offlineRouter = trip && !isInChina ? createRoadFileRouter(trip) : null;
  const address = trip && { ...trip, userId: session.store.getState().user?.id };
  const from = await getNavigationStartPosition();
  const { mode, isByTransit } = chosen
    ? { mode: chosen, isByTransit: false }
    : (before ??
      meansOfTravel(wantsTransit ? 'TRANSIT' : await meansOfDay(address, dayId), from, goal));
  const route = await loadNavigationRoute({
    goal,
    mode,
    from,
    trip: address,
    dayId,
    stopIndex,
    shown: before ? roadPartOf(before.route) : [],
    offlineRouter,
  });
  if (!route) return null;
  return {
    route,
    mode,
    goal,
    isExact: isPinned,
    isByTransit,
    findWay: isInChina ? undefined : (from) => findAnotherWay(from, goal, mode, offlineRouter),
  };
}
