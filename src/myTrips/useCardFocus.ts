import type { FlashListRef } from '@shopify/flash-list';
import { useIsFocused } from 'expo-router';
import { type RefObject, useEffect, useEffectEvent, useState } from 'react';

import { clock } from '@/platform/clock/clock';

import type { ListRow } from './listRows';
import { consumeTripCardFocus } from '@/trips/open/tripCardFocus';

const SHOWN_MS = 3000;
/** The list first takes in the rows that it was just given. */
const SETTLE_MS = 100;

/** Points out one trip for a moment and brings its card into view, also when it arrives late. */
export function useCardFocus(
  rows: readonly ListRow[],
  list: RefObject<FlashListRef<ListRow> | null>,
) {
  const [tripId, setTripId] = useState<number | null>(null);
  const onScreen = useIsFocused();
  const takeRequest = useEffectEvent(() => {
    const asked = consumeTripCardFocus();
    if (asked !== null) setTripId(asked);
  });
  useEffect(() => {
    if (onScreen) return clock.after(SETTLE_MS, takeRequest);
  }, [onScreen]);
  useEffect(() => {
    if (tripId !== null) return clock.after(SHOWN_MS, () => setTripId(null));
  }, [tripId]);

  const index = rows.findIndex(
    (row) => row.kind === 'trips' && row.trips.some((trip) => trip.id === tripId),
  );
  const isThere = index >= 0;
  const scroll = useEffectEvent(() => {
    void list.current?.scrollToIndex({ index, animated: true });
  });
  useEffect(() => {
    if (isThere) return clock.after(SETTLE_MS, scroll);
  }, [tripId, isThere]);

  return { focusedId: tripId, focus: setTripId };
}
