import type { DayItinerary, RoutePoint } from '@/records/trip';
import { tonightIndexOf } from '@/trips/facts/dayStay';
import { type Position, mapPositionOf } from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { dayNumberOf } from '@/trips/facts/tripDays';
import { dayOfPoint } from '@/trips/facts/tripRoute';

import { getMarkerColor } from './getMarkerColor';

/** One marker of a map, with the stops that are drawn at its place. */
export interface MarkerGroup {
  coordinate: Position;
  routeIndices: number[];
  points: RoutePoint[];
  color: string;
  stopKey: string | null;
  stopKind: string | null;
  /** Of a place that the traveller added. */
  iconKey: string | null;
  isTonight?: true;
  isAtSea?: true;
  displayNumber: string;
  /** A colour round the marker, where something is said of its stops. */
  ring?: string;
}

interface Look {
  /** Given for the map of a trip, whose markers carry the numbers of the days. */
  days?: Pick<DayItinerary, 'id'>[];
  /** Given for the map of a day: its night's stay has a marker of its own. */
  tonight?: DayItinerary | null;
  /** The position of that stay, where the stops themselves say it; -1 without one. */
  night?: number;
  /** In degrees. With it, only stops this close share a marker, whatever their names. */
  reach?: number;
}

const isOwn = (stop: RoutePoint) => stop.stop_kind === 'custom';

function isSamePlace(a: RoutePoint, b: RoutePoint): boolean {
  const [keyA, keyB] = [stopKeyOf(a), stopKeyOf(b)];
  if (keyA && keyA === keyB) return true;
  return !isOwn(a) && !isOwn(b) && !!a.name && a.name === b.name;
}

const degreesBetween = (a: Position, b: Position): number =>
  Math.max(Math.abs(a.latitude - b.latitude), Math.abs(a.longitude - b.longitude));

export function buildMarkerGroups(
  route: RoutePoint[],
  { days = [], tonight, night, reach }: Look = {},
): MarkerGroup[] {
  const tonightIndex = night ?? tonightIndexOf(tonight, route);
  const groups: (MarkerGroup & { numbers: Set<number> })[] = [];

  route.forEach((stop, index) => {
    const coordinate = mapPositionOf(stop);
    if (!coordinate) return;
    // The stay has a bed in place of a number, so those behind it move up.
    const ownNumber = tonightIndex >= 0 && index > tonightIndex ? index : index + 1;
    const day = dayOfPoint(stop, index, days);
    const number = (day && dayNumberOf(day, days)) ?? ownNumber;
    const isAtSea = stop.is_at_sea === true;
    const isTonight = index === tonightIndex;
    const iconKey = isOwn(stop) ? (stop.icon_key ?? 'meeting_point') : null;

    const group = groups.find(
      (other) =>
        !isAtSea &&
        !isTonight &&
        !other.isAtSea &&
        !other.isTonight &&
        (degreesBetween(other.coordinate, coordinate) <= (reach ?? 0) ||
          (reach === undefined && other.points.some((point) => isSamePlace(point, stop)))),
    );
    if (group) {
      group.routeIndices.push(index);
      group.points.push(stop);
      group.numbers.add(number);
      if (iconKey && !group.iconKey) Object.assign(group, { stopKind: 'custom', iconKey });
      return;
    }
    groups.push({
      coordinate,
      routeIndices: [index],
      points: [stop],
      numbers: new Set([number]),
      color: getMarkerColor(index, route.length),
      stopKey: stopKeyOf(stop),
      stopKind: stop.stop_kind ?? null,
      iconKey,
      ...(isTonight && { isTonight }),
      ...(isAtSea && { isAtSea }),
      displayNumber: '',
    });
  });
  return groups.map(({ numbers, ...group }) => ({
    ...group,
    displayNumber: `${Math.min(...numbers)}${numbers.size > 1 ? '+' : ''}`,
  }));
}
