import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';

export function StuckEdit() {
  const t = useTexts(ownPlaceTexts);
  return <Banner icon="cloud-off" text={t('own_place.sync_stuck')} />;
}
