/*
 * Shows a banner with the saved-copy text; whoever renders it decides when.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { overviewTexts } from '../overviewTexts';

export function SavedCopyNote() {
  const t = useTexts(overviewTexts);
  return <Banner icon="cloud-download" text={t('trip.saved_copy')} />;
}
