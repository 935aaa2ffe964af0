import type { useTexts } from '@/core/texts/useTexts';

import type { PosterArea } from './posterAreas';
import type { posterTexts } from './posterTexts';

type Words = ReturnType<typeof useTexts<[typeof posterTexts]>>;

/** The heading of the sheet in which a box is written. */
export function areaTitle(area: PosterArea, isOneDay: boolean, t: Words): string {
  switch (area.key) {
    case 'day_route_chain':
      return isOneDay
        ? t('trip_summary_generator.area.day_stops')
        : t('trip_summary_generator.area.day_route', { day: area.day });
    case 'sections':
      return t('trip_summary_generator.area.section_optional', { section: area.section });
    default:
      return t(`trip_summary_generator.area.${area.key}`);
  }
}
