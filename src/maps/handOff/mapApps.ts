import type { Place } from '@/records/trip';
import { type Position, positionOf } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';

/** Where somebody wants to be guided to. */
export interface ExternalNavigationTarget extends Position {
  /** Absent for what is a mere point to every other app. */
  name?: string;
}

/** The apps that a stop can be handed to: how to find them, and how each wants to be told. */
export const mapApps = {
  google: {
    scheme: 'google.navigation:',
    address: ({ latitude, longitude }: Position, name?: string) =>
      `google.navigation:q=${latitude},${longitude}${name ? `(${name})` : ''}&mode=d`,
  },
  gaode: {
    scheme: 'amapuri://',
    // "dev=1" says that the point has yet to be moved into China's own coordinates.
    address: ({ latitude, longitude }: Position, name?: string) =>
      `amapuri://route/plan/?dlat=${latitude}&dlon=${longitude}${name ? `&dname=${name}` : ''}&dev=1&t=0`,
  },
  baidu: {
    scheme: 'baidumap://',
    address: ({ latitude, longitude }: Position, name?: string) => {
      const point = `${latitude},${longitude}`;
      const destination = name ? `name:${name}|latlng:${point}` : point;
      return `baidumap://map/direction?destination=${destination}&mode=driving&coord_type=wgs84`;
    },
  },
};
export type MapApp = keyof typeof mapApps;

export const buildNavigationUrl = (
  app: MapApp,
  { name, ...point }: ExternalNavigationTarget,
): string => mapApps[app].address(point, name && encodeURIComponent(name));

/** For any app that knows what a place is. */
export const geoUri = ({ latitude, longitude }: Position): string =>
  `geo:${latitude},${longitude}?q=${latitude},${longitude}`;

export const webDirections = ({ latitude, longitude }: Position): string =>
  `https://www.google.com/maps/dir/?api=1&origin=current+location&destination=${latitude},${longitude}&travelmode=driving`;

/** Null without a position. Places of the traveller's own go by their position alone. */
export function externalTargetForStop(
  stop: Place | null | undefined,
): ExternalNavigationTarget | null {
  const at = positionOf(stop);
  if (!at) return null;
  const name = isOwnPlace(stop) ? null : stop?.name || stop?.formatted_address;
  return name ? { ...at, name } : at;
}
