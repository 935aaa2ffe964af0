import { dialog } from '@/core/ui/dialog';
import { clipboard } from '@/platform/sharing/clipboard';
import { shareFile } from '@/platform/sharing/shareFile';

import { sharingTexts } from '../sharingTexts';
import { fetchedFile } from './fetchedFile';
import type { NamedFile } from './fileNames';
import { fileTexts } from './fileTexts';

/** Hands a file of the web to another app. When that can't be, its link is copied instead. */
export async function shareRemoteFile(
  address: string,
  file: NamedFile,
  { title, link }: { title: string; link: string },
): Promise<void> {
  try {
    await shareFile(await fetchedFile(address, file.filename), { ...file, title });
  } catch (error) {
    console.warn('[sharing] A file could not be shared:', error);
    const isCopied = await clipboard.write(link).catch(() => false);
    dialog.notice(
      fileTexts.t('video.sharing_not_available'),
      isCopied ? fileTexts.t('video.link_copied_fallback') : sharingTexts.t('sharing.copy_failed'),
    );
  }
}
