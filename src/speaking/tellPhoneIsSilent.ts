import { dialog } from '@/core/ui/dialog';

import { silentPhoneTexts } from './silentPhoneTexts';

const { t } = silentPhoneTexts;

/** For whoever expects to hear something now. */
export const tellPhoneIsSilent = (): void =>
  dialog.notice(t('audio.silent_mode_title'), t('audio.silent_mode_message'));
