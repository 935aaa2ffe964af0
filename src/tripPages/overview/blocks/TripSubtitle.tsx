import type { StyleProp, TextStyle } from 'react-native';

import type { Trip } from '@/records/trip';
import { isolated } from '@/core/texts/isolated';
import { unbroken } from '@/core/texts/unbroken';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { openLink, webAddress } from '@/core/ui/links';
import { Text } from '@/core/ui/Text';
import { creatorNameOf } from '@/trips/facts/tripKind';

import { overviewTexts } from '../overviewTexts';
import { formatTripDates } from '@/trips/words/formatCompactDateRange';
import { plannerTexts } from '@/trips/words/plannerTexts';
import { formatTripPeople, SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

/** Stays with what stands before it. */
const SEPARATOR = SUBTITLE_SEPARATOR.replace(' ', '\u00a0');

/** "Planned by Velmora · Mar 5 - Mar 12 · 2 adults, 1 kid". */
export function TripSubtitle({ trip, style }: { trip: Trip; style?: StyleProp<TextStyle> }) {
  const t = useTexts(overviewTexts, plannerTexts);
  const locale = useLocale();
  const post = trip.post_url && webAddress(trip.post_url);
  const creator = creatorNameOf(trip) ?? (post ? t('trip.creator') : null);
  const [before, after] = t('trip.planned_by_creator').split('{{createdBy}}');
  const tail = [
    formatTripDates(locale, trip.from_date, trip.to_date),
    formatTripPeople(locale, trip.no_of_adults, trip.no_of_kids),
  ].filter((part) => part !== null);
  return (
    <Text size="small" weight="medium" style={style}>
      {creator ? before : t('trip.planned_by')}
      {creator && (
        <Text
          size="small"
          weight="bold"
          accessibilityRole={post ? 'link' : undefined}
          onPress={post ? () => void openLink(post) : undefined}
          style={[style, post && { textDecorationLine: 'underline' }]}
        >
          {creator}
        </Text>
      )}
      {creator && after}
      {tail.map((part) => SEPARATOR + isolated(unbroken(part)))}
    </Text>
  );
}
