import { useEffect, useState } from 'react';

import { loadLandmassData } from '@/maps/routes/loadLandmassData';
import { useLandmassVersion } from '@/maps/routes/useLandmassVersion';
import { useNormalizedDirections } from '@/maps/routes/useNormalizedDirections';
import { appState } from '@/platform/app/appState';
import type { DayItinerary, RoutePoint } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { buildFilm } from './buildFilm';
import { createFilmPlayer } from './createFilmPlayer';
import type { FilmPlayer } from './film.types';

export interface FilmRequest {
  /** Of a trip its `mapRouteOf`, of a day its stops. */
  route: RoutePoint[];
  days: DayItinerary[];
  /** Given for the film of one day. */
  dayId?: number;
  trip: TripAddress;
  focusTags?: string[] | null;
  updatedAt?: string | null;
  isOffline?: boolean;
  /** A film without controls, which goes on by itself. */
  loop?: boolean;
}

/** The film of a trip or of a day, for as long as its screen is open. Another one needs another `key`. */
export function useFilm(request: FilmRequest): FilmPlayer {
  const { route, days, dayId, trip, focusTags, updatedAt, isOffline, loop } = request;
  useEffect(() => void loadLandmassData(), []);
  const knowsWater = useLandmassVersion() > 0;
  const { segments } = useNormalizedDirections({
    route,
    dayItineraries: days,
    trip,
    dayId,
    updatedAt,
    isOfflineMode: isOffline,
  });
  const film = buildFilm({ route, days, focusTags, segments, knowsWater });
  const [player] = useState(() => createFilmPlayer(film, { loop }));

  useEffect(() => player.show(film), [player, film]);
  useEffect(() => {
    let goesOn = false;
    const forget = appState.onChange((isInFront) => {
      if (isInFront) return goesOn && player.play();
      // Another screen may lie over it, for which it stands still.
      goesOn = !!loop && !['ready', 'paused'].includes(player.getState().status);
      player.pause();
    });
    return () => {
      forget();
      player.pause();
    };
  }, [player, loop]);
  return player;
}
