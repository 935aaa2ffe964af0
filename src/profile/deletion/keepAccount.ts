import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';

import { cancelDeletion } from './accountDeletion';
import { deletionTexts } from './deletionTexts';

/** Takes the deletion back, and says whether that went well. */
export async function keepAccount(): Promise<void> {
  const { t } = deletionTexts;
  try {
    await cancelDeletion();
    dialog.notice(t('profile.deletion_cancelled'));
    await session.refreshUser();
  } catch (error) {
    console.warn('[deletion] could not be cancelled:', error);
    const reason = getNetworkErrorMessage(error, t('profile.cancel_deletion_failed'));
    dialog.notice(commonTexts.t('common.error'), reason);
  }
}

/** Whoever signs in to an account that is being deleted has perhaps come back for it. */
export function offerToKeepAccount(): void {
  const { t } = deletionTexts;
  dialog.ask({
    title: t('profile.deletion_pending'),
    message: t('profile.deletion_pending_message'),
    buttons: [
      { text: commonTexts.t('common.close'), style: 'cancel' },
      { text: t('profile.cancel_deletion'), onPress: () => void keepAccount() },
    ],
  });
}
