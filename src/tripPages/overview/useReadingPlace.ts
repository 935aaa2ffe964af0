import { type RefObject, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { isLongTrip } from '@/trips/facts/tripStructure';

interface ReadingPlace {
  plannedTripId: number;
  block: string;
  /** From the top of the block. */
  offset: number;
}

/**
 * A long trip is read while it is written. When the traveller's own copy of the finished trip then
 * takes over, on a screen of its own, they find themselves where they were.
 */
let place: ReadingPlace | null = null;

export function useReadingPlace(scroll: RefObject<ScrollView | null>, trip: Trip | null) {
  const tops = useRef(new Map<string, number>());
  const isOwnCopy = trip?.type === 'user_trip';

  return {
    keep({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
      if (!trip || isOwnCopy || !isLongTrip(trip)) return;
      // A page that gives way to another jumps to its top in a browser.
      if (!nativeEvent.layoutMeasurement.height) return;
      const { y } = nativeEvent.contentOffset;
      const [block, top] =
        [...tops.current].filter(([, at]) => at <= y).sort(([, a], [, b]) => b - a)[0] ?? [];
      place =
        block && top !== undefined && y > 0
          ? { plannedTripId: plannedTripIdOf(trip), block, offset: y - top }
          : null;
    },
    onBlockLayout(block: string, top: number): void {
      tops.current.set(block, top);
      if (!trip || !isOwnCopy || place?.block !== block) return;
      if (place.plannedTripId !== plannedTripIdOf(trip)) return;
      scroll.current?.scrollTo({ y: top + place.offset, animated: false });
      place = null;
    },
  };
}
