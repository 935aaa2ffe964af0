import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';

import { resetTexts } from './resetTexts';

/** Changes that were never saved are gone for good. */
export const askToReset = (reset: () => void): void =>
  dialog.ask({
    title: resetTexts.t('modify.reset_title'),
    message: resetTexts.t('modify.reset_message'),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      { text: resetTexts.t('modify.cta_reset'), style: 'destructive', onPress: reset },
    ],
  });
