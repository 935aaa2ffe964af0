import { clock } from '@/core/tools/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { deviceLocale } from '@/platform/locale';
import { location } from '@/platform/location';

import { isIpInChina } from './ipLocation';

const FRESH_FOR = 24 * 60 * 60 * 1000;
const TIME_ZONES = [
  'Asia/Shanghai',
  'Asia/Chongqing',
  'Asia/Chungking',
  'Asia/Harbin',
  'Asia/Urumqi',
];
/** A rectangle, not the border: maps and services for China work all over it. */
const BOUNDS = { south: 18, north: 54, west: 73, east: 135 };
const XIAN = { latitude: 34.2658, longitude: 108.9541 };

type Point = { latitude: number; longitude: number };

export interface ChinaAnswer {
  isInChina: boolean;
  location: Point | null;
  detectionMethod: 'cache' | 'geolocation' | 'timezone' | 'ip' | 'default';
  timestamp: number;
}

type StoredAnswer = Partial<Point> & { isInChina: boolean; timestamp: number; devForced?: true };

const stored = storedValue<StoredAnswer>({
  key: 'user_is_in_china_v3',
  owner: 'phone',
  read: (value) => {
    const answer = value as Partial<StoredAnswer> | null;
    return typeof answer?.isInChina === 'boolean' && typeof answer.timestamp === 'number'
      ? (answer as StoredAnswer)
      : null;
  },
});

/** The answer of this run of the app. */
export const chinaStore = createStateStore<{ answer: ChinaAnswer | null }>(
  { answer: null },
  { name: 'china' },
);

const isFresh = (answer: { timestamp: number }): boolean =>
  clock.now() - answer.timestamp < FRESH_FOR;

const freshStored = async (): Promise<StoredAnswer | null> => {
  const answer = await stored.get().catch(() => null);
  return answer && isFresh(answer) ? answer : null;
};

export function freshChinaAnswer(): ChinaAnswer | null {
  const { answer } = chinaStore.getState();
  return answer && isFresh(answer) ? answer : null;
}

export const isChinaTimezone = (name: string | null): boolean =>
  TIME_ZONES.includes(name?.trim() ?? '');

export function isTimezoneInChina(): boolean {
  try {
    return isChinaTimezone(deviceLocale.timeZone());
  } catch {
    return false;
  }
}

export const isCoordinateInChina = (latitude: number, longitude: number): boolean =>
  latitude >= BOUNDS.south &&
  latitude <= BOUNDS.north &&
  longitude >= BOUNDS.west &&
  longitude <= BOUNDS.east;

/** A quick answer for every request: it neither locates the phone nor asks the network. */
export async function getKnownIsInChina(): Promise<boolean> {
  const known = freshChinaAnswer() ?? (await freshStored());
  return known ? known.isInChina : isTimezoneInChina();
}

type Finding = Pick<ChinaAnswer, 'isInChina' | 'detectionMethod'> & { location?: Point };

async function find(): Promise<Finding> {
  const known = await freshStored();
  if (known) {
    const { isInChina, latitude, longitude } = known;
    const point = latitude && longitude ? { latitude, longitude } : undefined;
    return { isInChina, detectionMethod: 'cache', location: point };
  }
  const at = (await location.askPermission()) ? await location.current() : null;
  if (at) {
    const { latitude, longitude } = at;
    return {
      isInChina: isCoordinateInChina(latitude, longitude),
      detectionMethod: 'geolocation',
      location: { latitude, longitude },
    };
  }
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
  await stored
    .set({ isInChina: finding.isInChina, ...point, timestamp })
    .catch((error) => console.warn('[china] could not keep the answer:', error));
}

let running: Promise<void> | null = null;

/** Works out whether the traveller is in China; may ask for the location permission. */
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
  await stored
    .remove()
    .catch((error) => console.warn('[china] could not forget the answer:', error));
}

/** For developers: puts the traveller in Xi'an, or out of China. */
export async function devSetChinaMode(on: boolean): Promise<void> {
  const timestamp = clock.now();
  const point = on ? XIAN : null;
  await stored.set({ isInChina: on, ...point, timestamp, devForced: true });
  const detectionMethod = on ? 'geolocation' : 'cache';
  chinaStore.setState({ answer: { isInChina: on, location: point, detectionMethod, timestamp } });
}
