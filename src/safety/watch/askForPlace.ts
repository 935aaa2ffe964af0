import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';

import { checkInTexts } from './checkInTexts';

const { t } = checkInTexts;

/** Nobody can be told where one is as long as the phone doesn't say it. */
export const askForPlace = (allow: () => Promise<void>): void =>
  dialog.ask({
    title: t('sharing.location_permission_title'),
    message: t('sharing.location_permission_message'),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      { text: t('sharing.grant_location'), onPress: () => void allow() },
    ],
  });
