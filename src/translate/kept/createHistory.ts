import type { FamilyKey } from '@/core/tools/owners';
import { series } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { toLocalDateString } from '@/trips/facts/tripDates';

/** What was kept on one day of the phone's calendar, "YYYY-MM-DD". The last one saved comes first. */
export interface HistoryDateGroup<T> {
  date: string;
  items: T[];
}

interface Kind<T> {
  key: FamilyKey;
  /** Answers the record as it is kept, or fails with what is wrong with it. */
  check: (record: T) => T;
  timeOf: (record: T) => number;
  /** When something was last added to it, where that can be later. */
  lastTimeOf?: (record: T) => number;
  /** Records that were last added to before this day have had their time. */
  oldestDay: () => string;
  /** Removes the files of one record, or those of all. */
  removeFiles?: (record?: T) => Promise<void>;
}

interface Entry<T> {
  savedAt: number;
  record: T;
}

/**
 * Records that the phone keeps for some days. Each is stored for itself: saving one reads no other,
 * so a failed read can't take any of them away.
 */
export function createHistory<T extends { id: string }>(kind: Kind<T>) {
  const { check, timeOf, lastTimeOf = timeOf, oldestDay, removeFiles } = kind;
  const entries = storedFamily<Entry<T>>({
    key: kind.key,
    read(stored) {
      const { savedAt, record } = stored as Entry<T>;
      return { savedAt, record: check(record) };
    },
  });
  const inTurn = series();
  const dayOf = (time: number) => toLocalDateString(new Date(time));
  const isOld = (record: T) => dayOf(lastTimeOf(record)) < oldestDay();

  async function all(): Promise<T[]> {
    const names = await entries.names();
    const found = await Promise.all(names.map((name) => entries.get(name)));
    return found
      .filter((entry) => entry !== null)
      .sort((a, b) => b.savedAt - a.savedAt)
      .map(({ record }) => record);
  }

  async function removeOld(): Promise<void> {
    for (const record of await all()) {
      if (!isOld(record)) continue;
      await removeFiles?.(record);
      await entries.remove(record.id);
    }
  }

  async function save(record: T): Promise<void> {
    await entries.set(record.id, { savedAt: clock.now(), record });
    await removeOld().catch((error) =>
      console.warn('[TranslationHistory] Old entries could not be removed:', error),
    );
  }

  /** The latest day first. */
  async function days(): Promise<HistoryDateGroup<T>[]> {
    const groups = new Map<string, T[]>();
    for (const record of await all()) {
      const date = dayOf(timeOf(record));
      if (!isOld(record)) groups.set(date, [...(groups.get(date) ?? []), record]);
    }
    return [...groups]
      .map(([date, items]) => ({ date, items }))
      .sort((a, b) => b.date.localeCompare(a.date));
  }

  return {
    /** In place of what is kept under the same id. */
    async save(record: T): Promise<void> {
      const checked = check(record);
      await inTurn(() => save(checked));
    },
    /** Only where something is kept under the id. */
    replace: (record: T): Promise<void> =>
      inTurn(async () => {
        if (await entries.get(record.id)) await save(check(record));
      }),
    days,
    onDay: async (date: string): Promise<T[]> =>
      (await days()).find((day) => day.date === date)?.items ?? [],
    /** The files first: without their records nobody would find them any more. */
    clear: (): Promise<void> =>
      inTurn(async () => {
        await removeFiles?.();
        await entries.clear();
      }),
  };
}
