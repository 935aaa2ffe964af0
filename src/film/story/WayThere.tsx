import { formatDistance, formatDuration } from '@/core/texts/format';
import { useLocale } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';

import type { FilmState } from '../engine/film.types';

/** How far it was to the stop that was reached last, and how long it takes. */
export function WayThere({ state: { film, stop } }: { state: FilmState }) {
  const locale = useLocale();
  const way = film.legs[stop - 1]?.way;
  if (!way) return null;
  const words = [
    formatDistance(locale, way.distanceKm * 1000),
    formatDuration(locale, way.timeMinutes * 60),
  ];
  return (
    <Text size="small" color="textSecondary" numberOfLines={1}>
      {words.join(' · ')}
    </Text>
  );
}
