import { type ReactElement, useRef, useState } from 'react';
import { FlatList, StyleSheet, type ViewToken } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAnnounced } from '@/core/ui/useAnnounced';
import { useTabClearance } from '@/core/ui/useLayout';
import { clock } from '@/platform/clock/clock';

import { SearchingArea } from './SearchingArea';

type Props<Offer> = {
  offers: Offer[];
  keyOf: (offer: Offer) => string;
  card: (offer: Offer) => ReactElement;
  heading: string;
  /** Said while others are on their way. */
  searching: string | false;
  /** The number of the offer that the list begins with. */
  place?: number;
  onPlace?: (place: number) => void;
  /** What floats over the end of the list. */
  footHeight?: number;
};

/** Until then the list is not laid out as far as its place. */
const LAYOUT_MS = 50;
const SEEN = { itemVisiblePercentThreshold: 50 };

/** What a search has found, and the place in it where the traveller was. */
export function ResultsList<Offer>({
  offers,
  keyOf,
  card,
  heading,
  searching,
  place = 0,
  onPlace,
  footHeight = 0,
}: Props<Offer>) {
  useAnnounced(!searching && heading);
  const list = useRef<FlatList>(null);
  const isPlaced = useRef(!place);
  const clearance = useTabClearance() + footHeight;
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
    <SearchingArea searching={searching}>
      <FlatList
        ref={list}
        data={offers}
        keyExtractor={keyOf}
        renderItem={({ item }) => card(item)}
        ListHeaderComponent={
          <Text heading size="title" weight="bold">
            {heading}
          </Text>
        }
        contentContainerStyle={[styles.list, { paddingBottom: clearance }]}
        initialNumToRender={place + 5}
        onContentSizeChange={goToPlace}
        onScrollToIndexFailed={goLater}
        viewabilityConfig={SEEN}
        onViewableItemsChanged={followPlace}
      />
    </SearchingArea>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.l, paddingHorizontal: space.l, paddingTop: space.s },
});
