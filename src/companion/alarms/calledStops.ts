import { storedValue } from '@/core/tools/stored';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

/** A stop for which "Time to leave!" was said: the same place may be on another day, too. */
interface CalledStop {
  tripId: number | null;
  stopKey: string;
  date: string;
  leavesAt: number;
}

/** Ways are measured anew now and then. A stop that was put off for longer is called for again. */
const SAME_CALL_MS = 30 * 60_000;

const isCalledStop = (value: Partial<CalledStop> | null): value is CalledStop =>
  typeof value?.stopKey === 'string' &&
  typeof value.date === 'string' &&
  Number.isFinite(value.leavesAt);

const stored = storedValue<CalledStop[]>({
  key: 'departure:fired_alerts',
  read: (stops) => (Array.isArray(stops) ? stops.filter(isCalledStop) : null),
});

const read = async () => (await stored.get()) ?? [];

/** They outlive what has called them, so that nobody is called to the same place twice. */
export const calledStops = {
  async read(): Promise<(stop: CalledStop) => boolean> {
    const called = await read();
    return ({ tripId, stopKey, date, leavesAt }) =>
      called.some(
        (one) =>
          one.tripId === tripId &&
          one.stopKey === stopKey &&
          one.date === date &&
          leavesAt < one.leavesAt + SAME_CALL_MS,
      );
  },
  async add({ tripId, stopKey, date, leavesAt }: CalledStop): Promise<void> {
    const oldest = dateAfter(localToday(), -2)!;
    const lately = (await read()).filter((one) => one.date >= oldest);
    await stored.set([...lately, { tripId, stopKey, date, leavesAt }]);
  },
  async renameStop(from: string, to: string): Promise<void> {
    const called = await read();
    if (called.some(({ stopKey }) => stopKey === from))
      await stored.set(called.map((one) => (one.stopKey === from ? { ...one, stopKey: to } : one)));
  },
  /** A trip is gone. */
  async forget(tripId: number): Promise<void> {
    const others = (await read()).filter((one) => one.tripId !== tripId);
    await (others.length ? stored.set(others) : stored.remove());
  },
};
