/*
 * Decides whether the phone is in China and puts the answer into `chinaStore`, where screens read
 * it. `find` tries its sources in order and stops at the first that tells: the stored answer, the
 * position, the time zone, then the IP address. `settle` publishes the finding and stores it where
 * it is new knowledge. An error during the search ends as the default answer, so callers of
 * `detectChina` read the store for the result.
 */
import {
  type ChinaAnswer,
  chinaStore,
  freshStoredAnswer,
  isTimezoneInChina,
  type Point,
  storedChinaAnswer,
} from '../client/knownInChina';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';

import { isIpInChina } from './ipLocation';

/** A rectangle, not the border: maps and services for China work all over it. */
const BOUNDS = { south: 18, north: 54, west: 73, east: 135 };

/**
 * The edges count as inside. Latitude 34.3 with longitude 108.9 lies within, while 48.9 with 2.4
 * fails at the western edge of 73.
 */
export const isCoordinateInChina = (latitude: number, longitude: number): boolean =>
  latitude >= BOUNDS.south &&
  latitude <= BOUNDS.north &&
  longitude >= BOUNDS.west &&
  longitude <= BOUNDS.east;

type Finding = Pick<ChinaAnswer, 'isInChina' | 'detectionMethod'> & { location?: Point };

async function find(): Promise<Finding> {
  const known = await freshStoredAnswer();
  if (known) {
    const { isInChina, latitude, longitude } = known;
    // A stored answer may have no point, since the time zone and the address give none.
    const point = latitude && longitude ? { latitude, longitude } : undefined;
    return { isInChina, detectionMethod: 'cache', location: point };
  }
  // The permission is only looked up here. Without it, or when the phone finds no position, the
  // next source decides.
  const at = (await location.permission()) === 'granted' ? await location.current() : null;
  if (at) {
    const { latitude, longitude } = at;
    return {
      isInChina: isCoordinateInChina(latitude, longitude),
      detectionMethod: 'geolocation',
      location: { latitude, longitude },
    };
  }
  // The time zone can only say yes. Any other zone leaves the question to the address.
  if (isTimezoneInChina()) return { isInChina: true, detectionMethod: 'timezone' };
  const byAddress = await isIpInChina();
  if (byAddress !== null) return { isInChina: byAddress, detectionMethod: 'ip' };
  return { isInChina: false, detectionMethod: 'default' };
}

async function settle({ location: point, ...finding }: Finding): Promise<void> {
  const timestamp = clock.now();
  chinaStore.setState({ answer: { ...finding, location: point ?? null, timestamp } });
  // A guess is not kept, so that the next start asks again.
  if (finding.detectionMethod === 'cache' || finding.detectionMethod === 'default') return;
  // An answer read from storage doesn't get this far, so using it doesn't renew its timestamp
  // there and it can still grow too old.
  await storedChinaAnswer
    .set({ isInChina: finding.isInChina, ...point, timestamp })
    .catch((error) => console.warn('[china] could not keep the answer:', error));
}

/**
 * The run under way, which callers that come meanwhile share. It is null again once the run has
 * ended, so the next call starts a new one.
 */
let running: Promise<void> | null = null;

/** Works out whether the traveller is in China. Nobody is asked for their position because of it. */
export const detectChina = (): Promise<void> =>
  (running ??= find()
    .catch((error): Finding => {
      console.warn('[china] detection failed:', error);
      return { isInChina: false, detectionMethod: 'default' };
    })
    .then(settle)
    .finally(() => (running = null)));

export async function clearChinaDetectionCache(): Promise<void> {
  chinaStore.state = { answer: null };
  await storedChinaAnswer
    .remove()
    .catch((error) => console.warn('[china] could not forget the answer:', error));
}
