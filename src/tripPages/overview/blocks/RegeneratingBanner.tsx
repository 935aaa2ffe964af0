import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import type { Overview } from '../overview.types';
import { overviewTexts } from '../overviewTexts';

export function RegeneratingBanner({ page }: { page: Overview }) {
  const t = useTexts(overviewTexts);
  const days = page.trip.day_itineraries ?? [];
  const count = days.filter((day) => day.description_status === 'regenerating').length;
  return (
    <Banner
      icon="sparkles"
      title={t('trip.updating_descriptions')}
      text={t('trip.updating_days_description', { count })}
    />
  );
}
