import { useRef, useState } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View, type ViewToken } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import { FlightOfferCard } from '@/offers/flights/FlightOfferCard';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { flightLinks } from '@/offers/partners/partnerLinks';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';
import { clock } from '@/platform/clock/clock';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { flightResultTexts } from './flightResultTexts';

type Props = {
  offers: FlightOffer[];
  search: FlightSearchParams;
  travellers: number;
  /** Others are on their way. */
  isSearching: boolean;
  /** The number of the flight that the list begins with. */
  place?: number;
  onPlace?: (place: number) => void;
};

/** Until then the list is not laid out as far as its place. */
const LAYOUT_MS = 50;
const SEEN = { itemVisiblePercentThreshold: 50 };

export function FlightList({ offers, search, travellers, isSearching, place = 0, onPlace }: Props) {
  const t = useTexts(flightResultTexts);
  const config = useAffiliateConfig();
  const list = useRef<FlatList>(null);
  const isPlaced = useRef(!place);
  const clearance = useTabClearance();
  // A list keeps the listener that it was made with.
  const [followPlace] = useState(
    () =>
      ({ viewableItems: [first] }: { viewableItems: ViewToken[] }) =>
        isPlaced.current && onPlace?.(first?.index ?? 0),
  );
  const goToPlace = () => {
    if (isPlaced.current) return;
    isPlaced.current = true;
    list.current?.scrollToIndex({ index: Math.min(place, offers.length - 1), animated: false });
  };
  const goLater = () => {
    isPlaced.current = false;
    clock.after(LAYOUT_MS, goToPlace);
  };
  return (
    <View style={styles.area} aria-busy={isSearching}>
      <FlatList
        ref={list}
        style={isSearching && styles.old}
        data={offers}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <FlightOfferCard offer={item} travellers={travellers}>
            <PartnerBookingButton
              small
              links={flightLinks(search, config, item)}
              about={nameOf(item)}
            />
          </FlightOfferCard>
        )}
        ListHeaderComponent={
          <Text heading size="title" weight="bold">
            {t('flight.found_flights', { count: offers.length })}
          </Text>
        }
        contentContainerStyle={[styles.list, { paddingBottom: clearance }]}
        initialNumToRender={place + 5}
        onContentSizeChange={goToPlace}
        onScrollToIndexFailed={goLater}
        viewabilityConfig={SEEN}
        onViewableItemsChanged={followPlace}
      />
      {isSearching && <Searching />}
    </View>
  );
}

function nameOf({ itineraries: [{ segments }] }: FlightOffer): string {
  const [{ carrierCode, number, departure }] = segments;
  const route = joinInReadingOrder([departure.iataCode, segments.at(-1)!.arrival.iataCode]);
  return `${carrierCode} ${number}, ${route}`;
}

function Searching() {
  const t = useTexts(flightResultTexts);
  const { colors } = useColors();
  return (
    <View style={styles.cover} pointerEvents="none">
      <View
        aria-live="polite"
        style={[
          styles.sign,
          { backgroundColor: colors.cardBackground, borderColor: colors.border },
        ]}
      >
        <ActivityIndicator color={colors.primary} />
        <Text size="small" weight="medium">
          {t('flight.searching')}
        </Text>
      </View>
    </View>
  );
}

/** Cards on their way. */
export function FlightListSkeleton() {
  const t = useTexts(flightResultTexts, commonTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('flight.searching')}
      style={styles.list}
    >
      <Text color="textSecondary">{t('flight.searching')}</Text>
      {[0, 1, 2].map((i) => (
        <Skeleton key={i} height={170} radius={radius.l + 4} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  old: { opacity: 0.5 },
  list: { gap: space.l, paddingHorizontal: space.l, paddingTop: space.s },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', paddingTop: space.xxl },
  sign: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderRadius: radius.round,
  },
});
