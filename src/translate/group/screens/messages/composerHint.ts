import { languageLabel } from '@/core/languages/languageCatalog';
import type { IconName } from '@/core/ui/Icon';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

import type { GroupTranslationState } from '../../groupState.types';
import { messageTexts } from './messageTexts';

type Heard = Pick<
  GroupTranslationState,
  'speechUnavailable' | 'missedTurnAt' | 'turnState' | 'autoListening'
>;

/** Why nothing was heard, and what one can do instead. */
export function composerHint(
  state: Heard,
): { icon: IconName; text: string; isError?: true } | null {
  const { t } = speechOfflineTexts;
  const { speechUnavailable: failed, missedTurnAt, turnState, autoListening } = state;
  if (failed) {
    const { error, message, handsFree } = failed;
    const language = languageLabel(failed.language);
    if (error)
      return {
        icon: 'warning',
        text: t('speechOffline.load_failed_hint', { language, error }),
        isError: true,
      };
    if (message) return { icon: 'mic-off', text: message };
    return {
      icon: 'mic-off',
      text: handsFree
        ? messageTexts.t('speechOffline.hands_free_paused', { language })
        : t('speechOffline.type_hint', { language }),
    };
  }
  if (missedTurnAt && turnState === 'idle' && !autoListening)
    return { icon: 'mic', text: t('speechOffline.not_heard') };
  return null;
}
