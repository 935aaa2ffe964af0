import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TonightBadge } from '@/itinerary/RouteBadge';
import { routeTexts } from '@/itinerary/routeTexts';
import { stayTexts } from '@/itinerary/stayTexts';
import { stayView } from '@/itinerary/stayView';
import { trackTexts } from '@/offers/trackings/trackTexts';
import { stayOf, tonightIndexOf } from '@/trips/facts/dayStay';
import { positionOf } from '@/trips/facts/position';
import { nightsOfStay } from '@/trips/facts/stayDates';
import { allDaysOf, dayIndexBase } from '@/trips/facts/tripDays';
import { getPinIcon } from '@/trips/words/pinIcons';

import type { DayPage } from '../day.types';
import { HotelSearch } from './HotelSearch';
import { NightCard } from './NightCard';
import { OtherStaysSheet } from './OtherStaysSheet';
import { stayDeedsFor } from './stayDeeds';
import { TrackStay } from './TrackStay';
import { useStayTracking } from './useStayTracking';

const kinds = { primary: 'primary', outline: 'secondary', link: 'quiet' } as const;

/** Where one sleeps after the day, and what can be done about it. */
export function OvernightStay({ page }: { page: DayPage }) {
  const { day, trip, isOwner } = page;
  const t = useTexts(stayTexts, routeTexts, trackTexts);
  const [isChoosing, setChoosing] = useState(false);
  const [isSearching, setSearching] = useState(false);
  const [isTracking, setTracking] = useState(false);
  const tracking = useStayTracking(page);
  const stay = stayOf(day);
  const stops = day.destinations ?? [];
  const stopIndex = tonightIndexOf(day, stops);
  const nights = nightsOfStay(day, trip);
  // People count nights from 1, whatever the trip does.
  const first = 1 - dayIndexBase([...allDaysOf(trip), day]);
  const view = stayView(stay, {
    t,
    nights: nights && { from: nights.from + first, to: nights.to + first },
    lastStopName: stops.findLast((stop, i) => i !== stopIndex && positionOf(stop))?.name,
  });
  if (!stay || !view) return null;

  const isPinned = view.kind === 'pinned';
  const place = day.location_for_sleep;
  const icon = typeof place === 'object' ? place?.icon_key : null;
  const deeds = stayDeedsFor(view.actions, {
    page,
    stopIndex,
    openOptions: () => setChoosing(true),
    findHotels: () => setSearching(true),
    trackPrice: () =>
      tracking ? void pushOnce(`/search/price-tracking/${tracking.id}`) : setTracking(true),
  });
  return (
    <NightCard
      badge={
        isPinned ? (
          <Text size="large">{getPinIcon(icon).emoji}</Text>
        ) : (
          <TonightBadge size={36} located={view.located} />
        )
      }
      name={view.name}
      lines={[
        isPinned && t(`pinned_place_rows.${isOwner ? 'pinned_by_you' : 'pinned_by_owner'}`),
        view.subtitle,
      ]}
    >
      {deeds.length > 0 && (
        <View style={styles.actions}>
          {deeds.map(({ id, style, label, run }) => (
            <View key={id} style={style === 'link' && styles.link}>
              <Button
                small
                kind={kinds[style]}
                title={id === 'track_price' && tracking ? t('flight_tracking.tracking') : label}
                onPress={run}
              />
            </View>
          ))}
        </View>
      )}
      <OtherStaysSheet
        visible={isChoosing}
        onClose={() => setChoosing(false)}
        dayId={day.id}
        names={stay.alternatives ?? []}
      />
      <HotelSearch
        page={page}
        area={stay.name}
        visible={isSearching}
        onClose={() => setSearching(false)}
      />
      <TrackStay
        page={page}
        hotelName={view.name ?? ''}
        visible={isTracking}
        onClose={() => setTracking(false)}
      />
    </NightCard>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, marginTop: space.m },
  // Its words begin where a button's edge would.
  link: { marginStart: -space.m },
});
