import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import type { HistoryDateGroup } from '../kept/createHistory';
import type { LiveTranslationSession } from '../kept/liveSession.types';
import { translationHistoryService } from '../kept/translationHistoryService';

interface ConversationList {
  /** Null until they are read. */
  days: HistoryDateGroup<LiveTranslationSession>[] | null;
  /** The days that are unfolded. */
  open: string[];
  failed: boolean;
}

/** The conversations of the last days while their screen is open. */
export function createConversationList() {
  const store = createStateStore<ConversationList>({ days: null, open: [], failed: false });
  const loads = latest();

  async function load(): Promise<void> {
    const isNewest = loads.begin();
    try {
      const days = await translationHistoryService.getLiveHistory();
      if (isNewest())
        store.setState({ days, open: days.slice(0, 1).map(({ date }) => date), failed: false });
    } catch (error) {
      console.warn('[TranslationHistory] Failed to load the conversations:', error);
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
