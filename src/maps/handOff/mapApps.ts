import type { Place } from '@/records/trip';
import type { LegMode } from '@/records/ways';
import { type Position, positionOf } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';

/** Where somebody wants to be guided to. */
export interface ExternalNavigationTarget extends Position {
  /** Absent for what is a mere point to every other app. */
  name?: string;
  /** By car, unless the plan says otherwise. */
  means?: LegMode;
}

interface MeansInApps {
  /** Null where only the address of its web page says so, which opens in the app too. */
  google: string | null;
  web: string;
  gaode: number;
  baidu: string;
}
const BY_CAR: MeansInApps = { google: 'd', web: 'driving', gaode: 0, baidu: 'driving' };
const MEANS: Record<LegMode, MeansInApps> = {
  DRIVING: BY_CAR,
  WALKING: { google: 'w', web: 'walking', gaode: 2, baidu: 'walking' },
  BICYCLING: { google: 'b', web: 'bicycling', gaode: 3, baidu: 'riding' },
  TRANSIT: { google: null, web: 'transit', gaode: 1, baidu: 'transit' },
  // Nobody leads over the water or through the air.
  BOAT: BY_CAR,
  FLYING: BY_CAR,
};

/** The apps that a stop can be handed to: how to find them, and how each wants to be told. */
export const mapApps = {
  google: {
    scheme: 'google.navigation:',
    address: (at: Position, means: LegMode, name?: string) => {
      const { google } = MEANS[means];
      if (!google) return webDirections({ ...at, means });
      return `google.navigation:q=${at.latitude},${at.longitude}${name ? `(${name})` : ''}&mode=${google}`;
    },
  },
  gaode: {
    scheme: 'amapuri://',
    // "dev=1" says that the point has yet to be moved into China's own coordinates.
    address: ({ latitude, longitude }: Position, means: LegMode, name?: string) =>
      `amapuri://route/plan/?dlat=${latitude}&dlon=${longitude}${name ? `&dname=${name}` : ''}&dev=1&t=${MEANS[means].gaode}`,
  },
  baidu: {
    scheme: 'baidumap://',
    address: ({ latitude, longitude }: Position, means: LegMode, name?: string) => {
      const point = `${latitude},${longitude}`;
      const destination = name ? `name:${name}|latlng:${point}` : point;
      return `baidumap://map/direction?destination=${destination}&mode=${MEANS[means].baidu}&coord_type=wgs84`;
    },
  },
};
export type MapApp = keyof typeof mapApps;

export const buildNavigationUrl = (
  app: MapApp,
  { name, means = 'DRIVING', ...point }: ExternalNavigationTarget,
): string => mapApps[app].address(point, means, name && encodeURIComponent(name));

/** For any app that knows what a place is. */
export const geoUri = ({ latitude, longitude }: Position): string =>
  `geo:${latitude},${longitude}?q=${latitude},${longitude}`;

export const webDirections = ({
  latitude,
  longitude,
  means = 'DRIVING',
}: ExternalNavigationTarget): string =>
  `https://www.google.com/maps/dir/?api=1&origin=current+location&destination=${latitude},${longitude}&travelmode=${MEANS[means].web}`;

/** Null without a position. Places of the traveller's own go by their position alone. */
export function externalTargetForStop(
  stop: Place | null | undefined,
): ExternalNavigationTarget | null {
  const at = positionOf(stop);
  if (!at) return null;
  const name = isOwnPlace(stop) ? null : stop?.name || stop?.formatted_address;
  return name ? { ...at, name } : at;
}
