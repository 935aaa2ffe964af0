import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';

import { translationHistoryService } from '../kept/translationHistoryService';
import { liveTranslationService } from '../live/liveTranslationService';
import { pictureTranslationService } from '../picture/run/pictureTranslationService';
import { historyTexts } from './historyTexts';

export type HistoryTab = 'picture' | 'live';

const CLEAR = {
  async picture() {
    await translationHistoryService.clearPictureHistory();
    // The screen of photos keeps the latest, whose files are gone now.
    pictureTranslationService.clearHistory();
  },
  async live() {
    await translationHistoryService.clearLiveHistory();
    // The live screen keeps the latest, and would save all of it again with the next sentence.
    liveTranslationService.clearHistory();
  },
} satisfies Record<HistoryTab, () => Promise<void>>;

async function clear(tab: HistoryTab): Promise<void> {
  try {
    await CLEAR[tab]();
  } catch (error) {
    console.warn('[TranslationHistory] Failed to clear the history:', error);
    dialog.notice(
      commonTexts.t('common.error'),
      historyTexts.t('translation_history.clear_failed'),
    );
  }
}

export function askToClear(tab: HistoryTab): void {
  const { t } = historyTexts;
  dialog.ask({
    title: t('translation_history.clear_history'),
    message: t(`translation_history.clear_confirm_${tab}`),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      {
        text: t('translation_history.clear_yes'),
        style: 'destructive',
        onPress: () => clear(tab),
      },
    ],
  });
}
