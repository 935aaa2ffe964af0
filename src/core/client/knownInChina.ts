import { createStateStore } from '../tools/createStateStore';
import { storedValue } from '../tools/stored';
import { clock } from '@/platform/clock/clock';
import { deviceLocale } from '@/platform/language/locale';

const FRESH_FOR = 24 * 60 * 60 * 1000;
const TIME_ZONES = [
  'Asia/Shanghai',
  'Asia/Chongqing',
  'Asia/Chungking',
  'Asia/Harbin',
  'Asia/Urumqi',
];

export type Point = { latitude: number; longitude: number };

export interface ChinaAnswer {
  isInChina: boolean;
  location: Point | null;
  detectionMethod: 'cache' | 'geolocation' | 'timezone' | 'ip' | 'default';
  timestamp: number;
}

type StoredAnswer = Partial<Point> & {
  isInChina: boolean;
  timestamp: number;
};

export const storedChinaAnswer = storedValue<StoredAnswer>({
  key: 'user_is_in_china_v3',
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
  clock.isWithin(FRESH_FOR, answer.timestamp);

export const freshStoredAnswer = async (): Promise<StoredAnswer | null> => {
  const answer = await storedChinaAnswer.get().catch(() => null);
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

/** A quick answer for every request: it neither locates the phone nor asks the network. */
export async function getKnownIsInChina(): Promise<boolean> {
  const known = freshChinaAnswer() ?? (await freshStoredAnswer());
  return known ? known.isInChina : isTimezoneInChina();
}
