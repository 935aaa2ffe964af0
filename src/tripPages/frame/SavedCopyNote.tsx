import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { frameTexts } from './frameTexts';

export function SavedCopyNote() {
  const t = useTexts(frameTexts);
  return <Banner icon="cloud-download" text={t('trip.saved_copy')} />;
}
