import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import {
  ActivityIndicator,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';

import { scrolledBy } from '@/platform/screen/scrolledBy';

import { radius, space } from './scale';
import { Skeleton } from './Skeleton';
import { useColors } from './useColors';

/** With less than this left to scroll, more is asked for. */
const NEAR_END = 240;

interface Props<T> {
  items: readonly T[];
  keyOf: (item: T) => string | number;
  cardWidth: number;
  card: (item: T) => ReactNode;
  /** Hears which cards are in sight, with every move of the row. */
  onSight?: (items: T[]) => void;
  onNearEnd: () => void;
  /** More is on its way. */
  isGrowing: boolean;
}

/** Cards side by side, up to the edges of the page. Each is drawn when it is scrolled to. */
export function CardRow<T>({
  items,
  keyOf,
  cardWidth,
  card,
  onSight,
  onNearEnd,
  isGrowing,
}: Props<T>) {
  const { colors } = useColors();
  const pitch = cardWidth + space.m;
  const [{ start, room }, setPlace] = useState({ start: 0, room: 0 });
  const end = start + room;
  const [furthest, setFurthest] = useState(end);
  if (end > furthest) setFurthest(end);
  const drawn = items.slice(0, Math.ceil(furthest / pitch) + 1);
  const toCome = items.length - drawn.length;

  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    setPlace({ start: scrolledBy(nativeEvent), room: nativeEvent.layoutMeasurement.width });
  const look = useEffectEvent(() => {
    onSight?.(items.slice(Math.max(0, Math.floor(start / pitch)), Math.ceil(end / pitch)));
    if (items.length * pitch - end < NEAR_END) onNearEnd();
  });
  useEffect(() => {
    if (room) look();
  }, [start, room, items.length]);

  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={200}
      onLayout={({ nativeEvent }) => setPlace({ start, room: nativeEvent.layout.width })}
      onScroll={follow}
      // A phone that stops soon after an event tells so by these alone.
      onScrollEndDrag={follow}
      onMomentumScrollEnd={follow}
      style={styles.row}
      contentContainerStyle={styles.cards}
    >
      {drawn.map((item) => (
        <View key={keyOf(item)} style={{ width: cardWidth }}>
          {card(item)}
        </View>
      ))}
      {toCome > 0 && <View style={{ width: toCome * pitch - space.m }} />}
      {isGrowing && <ActivityIndicator color={colors.primary} style={styles.growing} />}
    </ScrollView>
  );
}

interface SkeletonProps {
  label: string;
  cardWidth: number;
  height: number;
}

/** Keeps the place of a row whose cards are on their way. */
export const CardRowSkeleton = ({ label, cardWidth, height }: SkeletonProps) => (
  <View accessibilityRole="progressbar" accessibilityLabel={label} style={styles.coming}>
    {[0, 1, 2].map((i) => (
      <Skeleton key={i} width={cardWidth} height={height} radius={radius.l} style={styles.card} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  coming: { flexDirection: 'row', gap: space.m, overflow: 'hidden' },
  card: { flexShrink: 0 },
  // Room for the shadows of the cards.
  row: { marginHorizontal: -space.l, marginVertical: -space.l },
  cards: { gap: space.m, padding: space.l },
  growing: { width: 72 },
});
