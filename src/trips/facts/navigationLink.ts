import { getKnownIsInChina } from '@/core/client/knownInChina';
import type { Place } from '@/records/trip';

import { mapPositionOf } from './position';

const link = (address: string, query: Record<string, string | null | undefined>): string =>
  `${address}?${Object.entries(query)
    .flatMap(([name, value]) => (value ? `${name}=${encodeURIComponent(value)}` : []))
    .join('&')}`;

function googleLink(place: Place): string {
  const at = mapPositionOf(place);
  const words = place.formatted_address || place.place_name || place.name;
  return link('https://www.google.com/maps/dir/', {
    api: '1',
    destination: at ? `${at.latitude},${at.longitude}` : words,
    destination_label: at && place.name,
    travelmode: 'driving',
  });
}

function amapLink(place: Place): string {
  const at = mapPositionOf(place);
  const words = place.name || (at ? `${at.latitude},${at.longitude}` : place.place_name);
  return link('https://www.amap.com/search', {
    query: words,
    geoobj: at && `${at.longitude}|${at.latitude}`,
    src: 'velmora',
  });
}

/**
 * A web address with the way to a place by car, for `openLink`. Phones open it in their map app;
 * Google's doesn't work in China.
 */
export const generateNavigationLink = async (place: Place): Promise<string> =>
  (await getKnownIsInChina().catch(() => false)) ? amapLink(place) : googleLink(place);
