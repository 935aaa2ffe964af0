import { useEffect, useState } from 'react';

import { loadLandmassData } from '@/maps/legs/loadLandmassData';
import { useLandmassVersion } from '@/maps/legs/useLandmassVersion';
import { useNormalizedDirections } from '@/maps/legs/useNormalizedDirections';
import { appState } from '@/platform/app/appState';
import type { DayItinerary, RoutePoint, Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { allDaysOf } from '@/trips/facts/tripDays';

import { buildFilm } from './buildFilm';
import { createFilmPlayer } from './createFilmPlayer';
import type { FilmPlayer } from './film.types';

interface FilmRequest {
  trip: Trip;
  address: TripAddress;
  /** Given for the film of one day. */
  day?: DayItinerary | null;
  /** Of a trip its `mapRouteOf`, of a day its stops. */
  route: RoutePoint[];
  isOffline?: boolean;
  /** A film without controls, which goes on by itself. */
  loop?: boolean;
}

/** The film of a trip or of a day, for as long as its screen is open. Another one needs another `key`. */
export function useFilm(request: FilmRequest): FilmPlayer {
  const { trip, address, day, route, isOffline, loop } = request;
  const days = day ? [day] : allDaysOf(trip);
  useEffect(() => void loadLandmassData(), []);
  const knowsWater = useLandmassVersion() > 0;
  // Nobody knows which way somebody took who is only heard of now and then.
  const isTrail = !!trip.is_watch_over_me && !day;
  const { segments } = useNormalizedDirections({
    route,
    dayItineraries: days,
    trip: address,
    dayId: day?.id,
    updatedAt: (day ?? trip).updated_at,
    isOfflineMode: isOffline,
    enabled: !isTrail,
  });
  const { focus_tags: focusTags } = trip;
  const film = buildFilm({ route, days, focusTags, segments, knowsWater, isTrail });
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
