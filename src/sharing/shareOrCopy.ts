import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import { clipboard } from '@/platform/sharing/clipboard';
import { shareText } from '@/platform/sharing/shareText';

/** Hands a message to another app; where there is none, it is copied, and the traveller is told. */
export async function shareOrCopy(message: string, title: string): Promise<void> {
  // Whoever closes the list of apps has changed their mind.
  if (await shareText(message, title).catch(() => true)) return;
  if (await clipboard.write(message).catch(() => false))
    dialog.notice(commonTexts.t('common.copied'), message);
}
