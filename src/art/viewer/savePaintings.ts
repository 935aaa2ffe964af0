import { dialog } from '@/core/ui/dialog';
import { savePicture } from '@/sharing/files/saveToPhone';

import { styledImageTexts } from '../styles/styledImageTexts';

interface Kept {
  address: string;
  /** What the file's name begins with. */
  prefix: string;
}

/** Puts paintings into the phone's photo library, and says how that went. */
export async function savePaintings(paintings: readonly Kept[]): Promise<void> {
  const outcomes = await Promise.all(
    paintings.map(({ address, prefix }) => savePicture(address, prefix)),
  );
  const { t } = styledImageTexts;
  if (outcomes.includes('refused')) dialog.notice(t('styled_image.permission_denied'));
  else if (outcomes.includes('saved')) dialog.notice(t('styled_image.download_success'));
  else dialog.notice(t('styled_image.download_failed'));
}
