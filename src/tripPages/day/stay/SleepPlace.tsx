import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { TonightBadge } from '@/itinerary/RouteBadge';
import { routeTexts } from '@/itinerary/routeTexts';
import { stayTexts } from '@/itinerary/stayTexts';
import { nightsText } from '@/itinerary/stayView';
import { sleepNightsOf } from '@/trips/facts/sleepNights';
import { sleepPlaceNameOf } from '@/trips/facts/sleepPlace';
import { isOwnPlace } from '@/trips/facts/stopKey';
import { getPinIcon } from '@/trips/words/pinIcons';

import type { DayPage } from '../day.types';
import { NightCard } from './NightCard';

/** Where one sleeps, as the plain days of a planned trip know it. */
export function SleepPlace({ page: { day, trip, isOwner } }: { page: DayPage }) {
  const t = useTexts(stayTexts, routeTexts);
  const nights = sleepNightsOf(trip, day);
  const place = day.location_for_sleep;
  const pinned = typeof place === 'object' && isOwnPlace(place) ? place : null;
  return (
    <NightCard
      badge={
        pinned ? (
          <Text size="large">{getPinIcon(pinned.icon_key).emoji}</Text>
        ) : (
          <TonightBadge size={36} />
        )
      }
      name={sleepPlaceNameOf(place)}
      lines={[
        pinned && t(`pinned_place_rows.${isOwner ? 'pinned_by_you' : 'pinned_by_owner'}`),
        nightsText(t, nights && { from: nights.nightFrom, to: nights.nightTo }),
      ]}
    />
  );
}
