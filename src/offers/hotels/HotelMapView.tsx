/*
 * Shows hotels on a map and in a list under it, tied together by one selected index. Hotels
 * without a position are dropped first, so the index, the marker and the row number all count in
 * the same filtered array. A press on a marker selects the hotel and scrolls the list to its row.
 * A press on a row's words only sets the index, which the map gets as a prop. The scrolling relies
 * on the tops that the rows report once they are laid out.
 */
import { useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Beside } from '@/core/ui/Beside';
import { Button } from '@/core/ui/Button';
import { chosenState } from '@/core/ui/chosenState';
import { EmptyState } from '@/core/ui/EmptyState';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { HotelOffer } from '@/records/hotelOffer';
import { mapPositionOf } from '@/trips/facts/position';

import { partnerTexts } from '../partners/partnerTexts';
import { HotelMap } from './HotelMap';
import { hotelTexts } from './hotelTexts';
import { StayPrice } from './StayPrice';

/** The map keeps the rest. */
const LIST_HEIGHT = 250;

interface Props {
  /** In the order of their numbers. */
  hotels: HotelOffer[];
  nights: number;
  onOpen: (hotel: HotelOffer) => void;
  /** Of what floats over the end of the list. */
  footHeight: number;
}

/** Hotels on the map, and below it in a list with the same numbers. */
export function HotelMapView({ hotels, nights, onOpen, footHeight }: Props) {
  const t = useTexts(hotelTexts);
  // 0 until the area is measured. The map needs its height as a number, so it isn't mounted before
  // that.
  const [height, setHeight] = useState(0);
  const [selected, setSelected] = useState<number | null>(null);
  const list = useRef<ScrollView>(null);
  // The top of each row in the list, by its index in `located`. Nothing drawn depends on it, so it
  // is a ref and a layout causes no further render.
  const tops = useRef<number[]>([]);
  // Filters and fills in at once. If the second of three hotels has no position, the third gets
  // index 1 and number 2.
  const located = hotels.flatMap((hotel) => {
    const position = mapPositionOf(hotel);
    return position ? [{ ...hotel, ...position }] : [];
  });
  // This return has to stay below the hooks, because the list can become empty between two
  // renders.
  if (!located.length)
    return (
      <EmptyState
        icon="map"
        title={t('hotel.no_location_data')}
        text={t('hotel.no_location_message')}
      />
    );
  // With null nothing is selected any more, and the list stays where it is.
  const selectOnMap = (index: number | null) => {
    setSelected(index);
    if (index !== null) list.current?.scrollTo({ y: tops.current[index] });
  };
  // The foot counts twice: a foot of 80 lets the list grow to 330, and leaves 80 blank under the
  // last row so that it can be scrolled clear.
  return (
    <View style={styles.area}>
      <View style={styles.map} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        {height > 0 && (
          <HotelMap hotels={located} height={height} selected={selected} onSelect={selectOnMap} />
        )}
      </View>
      <ScrollView
        ref={list}
        style={[styles.list, { maxHeight: LIST_HEIGHT + footHeight }]}
        contentContainerStyle={[styles.rows, { paddingBottom: footHeight }]}
        aria-label={t('hotel.hotels_list')}
      >
        {located.map((hotel, i) => (
          <HotelRow
            key={hotel.hotelId}
            hotel={hotel}
            number={i + 1}
            nights={nights}
            isSelected={i === selected}
            onSelect={() => setSelected(i)}
            onOpen={() => onOpen(hotel)}
            onTop={(top) => (tops.current[i] = top)}
          />
        ))}
      </ScrollView>
    </View>
  );
}

interface RowProps {
  hotel: HotelOffer;
  /**
   * Counts from 1, while the selection counts from 0.
   */
  number: number;
  nights: number;
  isSelected: boolean;
  onSelect: () => void;
  onOpen: () => void;
  /** Hears where in the list it stands. */
  onTop: (top: number) => void;
}

/**
 * Selecting and opening are two press targets side by side. The border has the same width in both
 * states and changes only its colour, so selecting a row doesn't move the measured tops of the
 * others.
 */
function HotelRow({ hotel, number, nights, isSelected, onSelect, onOpen, onTop }: RowProps) {
  const t = useTexts(partnerTexts);
  const { colors } = useColors();
  const { name, offers } = hotel;
  const book = t('affiliate.book_now');
  return (
    <View
      onLayout={({ nativeEvent }) => onTop(nativeEvent.layout.y)}
      style={[
        styles.row,
        { backgroundColor: colors.cardBackground },
        { borderColor: isSelected ? colors.primary : colors.cardBorder },
      ]}
    >
      <Beside
        words={
          <Pressable
            accessibilityRole="button"
            {...chosenState(isSelected)}
            onPress={onSelect}
            style={styles.facts}
          >
            <Badge kind="strong" text={number} />
            <View style={styles.words}>
              <Text weight="medium" numberOfLines={2}>
                {name}
              </Text>
              {offers[0] && <StayPrice small price={offers[0].price} nights={nights} />}
            </View>
          </Pressable>
        }
      >
        <Button small kind="secondary" title={book} about={name} onPress={onOpen} />
      </Beside>
    </View>
  );
}

/**
 * The list doesn't grow beyond its rows, and the map takes what is left, though no less than 160.
 */
const styles = StyleSheet.create({
  area: { flex: 1, gap: space.s, paddingHorizontal: space.l },
  map: { flex: 1, minHeight: 160 },
  list: { flexGrow: 0 },
  rows: { gap: space.s },
  row: { padding: space.m, borderWidth: 1, borderRadius: radius.l },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flexShrink: 1 },
});
