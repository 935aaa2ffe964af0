/*
 * Keeps the days of one kind of history for a screen, with which are unfolded and whether the last
 * read failed. Following it reads at once and again after each change the history service tells
 * of, until the returned function is called.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import type { HistoryDateGroup } from '../kept/createHistory';
import { translationHistoryService } from '../kept/translationHistoryService';

interface Days<T> {
  /** Null until they are read. */
  days: HistoryDateGroup<T>[] | null;
  /** The days that are unfolded. */
  open: string[];
  failed: boolean;
}

/** What was translated in the last days, while its screen is open. */
export function createHistoryList<T>(read: () => Promise<HistoryDateGroup<T>[]>) {
  const store = createStateStore<Days<T>>({ days: null, open: [], failed: false });
  const loads = latest();

  async function load(): Promise<void> {
    const isNewest = loads.begin();
    try {
      const days = await read();
      // An older read that ends late is dropped. A newer one folds everything but its first day,
      // also what was unfolded by hand.
      if (isNewest())
        store.setState({ days, open: days.slice(0, 1).map(({ date }) => date), failed: false });
    } catch (error) {
      console.warn('[TranslationHistory] Failed to load the history:', error);
      // Days that were read before stay in the store beside the failure.
      if (isNewest()) store.setState({ failed: true });
    }
  }

  return {
    store,
    load,
    /** Answers what ends it. */
    follow(): () => void {
      void load();
      return translationHistoryService.onHistoryChange(() => void load());
    },
    toggle(date: string): void {
      const { open } = store.getState();
      const isOpen = open.includes(date);
      store.setState({ open: isOpen ? open.filter((one) => one !== date) : [...open, date] });
    },
  };
}

export type HistoryList<T> = ReturnType<typeof createHistoryList<T>>;
