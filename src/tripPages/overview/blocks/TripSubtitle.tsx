import type { StyleProp, TextStyle } from 'react-native';

import type { Trip } from '@/records/trip';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Facts } from '@/core/ui/Facts';
import { openLink, webAddress } from '@/core/ui/links';
import { Text } from '@/core/ui/Text';
import { creatorNameOf } from '@/trips/facts/tripKind';

import { overviewTexts } from '../overviewTexts';
import { formatTripDates } from '@/trips/words/formatCompactDateRange';
import { plannerTexts } from '@/trips/words/plannerTexts';
import { formatTripPeople } from '@/trips/words/tripPeople';

type Props = { trip: Trip; style?: StyleProp<TextStyle> };

/** "Planned by Velmora · Mar 5 - Mar 12 · 2 adults, 1 kid". */
export function TripSubtitle({ trip, style }: Props) {
  const locale = useLocale();
  return (
    <Facts
      size="small"
      weight="medium"
      style={style}
      facts={[
        <Planner key="planner" trip={trip} style={style} />,
        formatTripDates(locale, trip.from_date, trip.to_date),
        formatTripPeople(locale, trip.no_of_adults, trip.no_of_kids),
      ]}
    />
  );
}

function Planner({ trip, style }: Props) {
  const t = useTexts(overviewTexts, plannerTexts);
  const post = trip.post_url && webAddress(trip.post_url);
  const creator = creatorNameOf(trip) ?? (post ? t('trip.creator') : null);
  if (!creator) return t('trip.planned_by');
  const sentence = t('trip.planned_by_creator', { createdBy: creator });
  const [before] = t('trip.planned_by_creator').split('{{createdBy}}');
  // The words before may hold the same letters, and lose their last blank in Chinese.
  const start = sentence.indexOf(creator, before.trimEnd().length);
  return (
    <>
      {sentence.slice(0, start)}
      <Text
        size="small"
        weight="bold"
        accessibilityRole={post ? 'link' : undefined}
        onPress={post ? () => void openLink(post) : undefined}
        style={[style, post && { textDecorationLine: 'underline' }]}
      >
        {creator}
      </Text>
      {sentence.slice(start + creator.length)}
    </>
  );
}
