import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { guideTexts } from './guideTexts';

/** Why a plan names no places in some towns. */
export function GuideNotice({ places }: { places: readonly string[] }) {
  const t = useTexts(guideTexts);
  return <Banner text={t('trip.no_guide', { places: places.join(t('trip.no_guide_comma')) })} />;
}
