import {
  getSegmentTransportInfo,
  resolveDayTransportationLock,
  resolveDayTransportationMode,
  type SegmentTransportInfo,
} from '@/maps/legs/legTransport';
import { getEffectiveTransportIcon } from '@/maps/legs/legDistanceTime';
import type { LocatedWaypoint, RouteSegment } from '@/maps/legs/route.types';
import { isRoadLeg } from '@/maps/legs/segments';
import {
  backendModeToFrontend,
  getTransportIcon,
  type TransportMode,
} from '@/maps/legs/transportModes';
import type { DayItinerary, Place } from '@/records/trip';
import { kilometresBetween } from '@/trips/facts/position';

const HUBS: Partial<Record<TransportMode, keyof Place>> = {
  boat: 'is_ferry_terminal',
  train: 'is_train_station',
  bus: 'is_bus_station',
};

/** The line and its minutes are those of a walker, whatever else the day goes by. */
const isWayOnFoot = (way: RouteSegment): boolean =>
  isRoadLeg(way) && way.travelMode?.toUpperCase() === 'WALKING';

/** How people travel from one stop to the next, and the picture for it. */
export function legLook(
  from: LocatedWaypoint,
  to: LocatedWaypoint,
  day: DayItinerary | null,
  way: RouteSegment,
  focusTags?: string[] | null,
): { icon: string; info: SegmentTransportInfo } {
  const days = day ? [day] : [];
  const word = resolveDayTransportationMode(to, days);
  const locked = resolveDayTransportationLock(to, days);
  const info = getSegmentTransportInfo(from, to, word, focusTags, { locked });
  const { mode, icon, overridden } = info;
  if (!info.locked && isWayOnFoot(way)) {
    const onFoot = getSegmentTransportInfo(from, to, 'walking', focusTags, { locked: true });
    return { icon: onFoot.icon, info: onFoot };
  }

  const hub = HUBS[mode];
  const isSure = mode === 'flying' || (!!hub && (!!from[hub] || !!to[hub]));
  const own = to.leg_transportation_mode
    ? getTransportIcon(backendModeToFrontend(to.leg_transportation_mode))
    : day?.transportation_mode_icon;
  const isGrounded = mode !== 'flying' && (word === 'plane' || own === getTransportIcon('flying'));
  if (info.locked || (overridden && isSure) || isGrounded) return { icon, info };
  // What the traveller knows of the day counts for more than what is guessed of the leg.
  return { icon: getEffectiveTransportIcon(kilometresBetween(from, to), own || icon), info };
}
