import { dialog } from '@/core/ui/dialog';
import { savePicture } from '@/sharing/files/saveToPhone';

import { styledImageTexts } from '../styles/styledImageTexts';

const OUTCOMES = {
  saved: 'styled_image.download_success',
  refused: 'styled_image.permission_denied',
  failed: 'styled_image.download_failed',
} as const;

/** Puts a poster among the phone's photos, and says how it went. */
export async function savePoster(address: string, name: string): Promise<void> {
  const outcome = await savePicture(address, `trip_summary_${name}`);
  dialog.notice(styledImageTexts.t(OUTCOMES[outcome]));
}
