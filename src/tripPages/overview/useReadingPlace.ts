import { type RefObject, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

import type { Trip } from '@/records/trip';
import { plannedTripIdOf } from '@/trips/facts/tripKind';
import { isLongTrip } from '@/trips/facts/tripStructure';

interface ReadingPlace {
  plannedTripId: number;
  /** From the top of the chapters to that of the window. */
  offset: number;
}

/**
 * A long trip is read while it is written. When the traveller's own copy of the finished trip then
 * takes over, on a screen of its own, they find its chapters where they were.
 */
let place: ReadingPlace | null = null;

export function useReadingPlace(scroll: RefObject<ScrollView | null>, trip: Trip | null) {
  const chaptersTop = useRef(Infinity);
  const isOwnCopy = trip?.type === 'user_trip';

  return {
    keep({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
      if (!trip || isOwnCopy || !isLongTrip(trip)) return;
      const { height } = nativeEvent.layoutMeasurement;
      // A page that gives way to another jumps to its top in a browser.
      if (!height) return;
      const { y } = nativeEvent.contentOffset;
      const offset = y - chaptersTop.current;
      // What tells of the writing may still stand above them, and won't on the other screen.
      const isReading = y > 0 && offset > -height / 2;
      place = isReading ? { plannedTripId: plannedTripIdOf(trip), offset } : null;
    },
    onBlockLayout(block: string, top: number): void {
      if (block !== 'chapters') return;
      chaptersTop.current = top;
      if (!trip || !isOwnCopy || place?.plannedTripId !== plannedTripIdOf(trip)) return;
      scroll.current?.scrollTo({ y: top + place.offset, animated: false });
      place = null;
    },
  };
}
