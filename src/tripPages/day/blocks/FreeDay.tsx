import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { dayTexts } from '../dayTexts';

export function FreeDay() {
  const t = useTexts(dayTexts);
  return <Banner icon="sun" text={t('day.free')} />;
}
