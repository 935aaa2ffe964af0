import { useEffect, useState } from 'react';

import { useRouteParams } from '@/core/ui/routeParams';
import type { FilmPlayer } from '@/film/engine/film.types';
import { useFilm } from '@/film/engine/useFilm';
import { FilmStage } from '@/film/stage/FilmStage';
import type { Trip } from '@/records/trip';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { allDaysOf } from '@/trips/facts/tripDays';
import { fetchTrip } from '@/trips/open/fetchTrip';
import { session } from '@/core/session/session';
import { useStore } from '@/core/tools/useStore';

const FACE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10"><rect width="10" height="10" fill="#e8a87c"/><circle cx="5" cy="4" r="2" fill="#41295a"/><circle cx="5" cy="10" r="4" fill="#41295a"/></svg>')}`;

/** Stands in until the screen of films is there. */
export default function FilmStageTrial() {
  const { id, day } = useRouteParams<'id' | 'day'>();
  const { user } = useStore(session.store);
  const [trip, setTrip] = useState<Trip | null>(null);
  useEffect(() => {
    if (id)
      void fetchTrip(
        { id: Number(id), type: user ? 'user_trip' : 'trip', userId: user?.id },
        user ? 'user' : 'planned',
      ).then(setTrip);
  }, [id, user]);
  return trip && <Real trip={trip} day={day} />;
}

function Real({ trip, day: number }: { trip: Trip; day?: string }) {
  const days = allDaysOf(trip);
  const day = number ? days[Number(number) - 1] : null;
  const player = useFilm({
    route: day ? (day.destinations ?? []) : mapRouteOf(trip),
    days: day ? [day] : days,
    dayId: day?.id,
    trip: { id: trip.id, type: 'trip' },
  });
  return <Stage player={player} tripId={trip.id} avatar={FACE} />;
}

function Stage(props: { player: FilmPlayer; tripId: number | null; avatar: string | null }) {
  const { player } = props;
  useEffect(() => {
    Object.assign(globalThis, { film: player });
    player.play();
  }, [player]);
  return <FilmStage {...props} covered={COVERED} />;
}
const COVERED = { top: 100, bottom: 180, left: 0, right: 0 };
