import { buildMarkerGroups } from '@/maps/view/markerGroups';
import { boxAround, lineAlong, pointBetween, pointsAround } from '@/maps/view/mapPoints';
import type { Flown, Stretch } from '@/platform/map/flight.types';
import type { Position } from '@/trips/facts/position';

import type { Film, FilmFrame, FilmLeg, FilmPlayer } from '../engine/film.types';

/** In degrees, some 50 metres. Stops this close share a marker. */
const ONE_PLACE = 0.00045;

/**
 * A film on the flat map, where its whole way is one line, across the date line too. Without stops
 * the map shows what is `around`; null when there is nothing either.
 */
export function filmOnMap({ stops, path, metres }: Film, around: Position[] = []) {
  const positions = stops.map(({ position }) => position);
  const seen = positions.length ? positions : around;
  if (!seen.length) return null;
  const toPoint = pointsAround(seen);
  const way = lineAlong(path, toPoint);
  const places = lineAlong(positions, toPoint);
  const groups = buildMarkerGroups(
    stops.map(({ point, position }) => ({ ...point, ...position })),
    { night: -1, reach: ONE_PLACE },
  );
  return {
    toPoint,
    path: way,
    metres,
    bounds: boxAround([...way, ...lineAlong(seen, toPoint)]),
    groups: groups.map((group) => ({ ...group, at: places[group.routeIndices[0]] })),
  };
}

export type FilmOnMap = NonNullable<ReturnType<typeof filmOnMap>>;

const LINE = { light: '#0066cc', dark: '#4da3ff' };

/** Roads are whole lines, and ways on foot are dotted. */
export const stretchesOf = (legs: FilmLeg[], scheme: 'light' | 'dark'): Stretch[] =>
  legs
    // Some stops share a place.
    .filter(({ first, last }) => last > first)
    .map(({ first, last, mode }) => ({
      first,
      last,
      color: LINE[scheme],
      width: 4,
      ...(mode === 'walking' && { dash: [0.1, 1.8] }),
    }));

function flownOf({ passed, travelled }: FilmFrame, { path, metres }: FilmOnMap): Flown {
  const next = path[passed + 1];
  if (!next) return { passed, at: path[passed] };
  const length = metres[passed + 1] - metres[passed];
  const share = length > 0 ? Math.min(1, Math.max(0, (travelled - metres[passed]) / length)) : 0;
  return { passed, at: pointBetween(path[passed], next, share) };
}

/** What a map has to know of a player to draw its flight. */
export const followOn =
  (player: FilmPlayer, film: FilmOnMap) =>
  (tell: (now: Flown) => void): (() => void) => {
    const show = (frame: FilmFrame) => tell(flownOf(frame, film));
    show(player.at());
    return player.onFrame(show);
  };
