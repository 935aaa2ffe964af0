/*
 * Offers to copy a shared trip from a button that floats at the foot of the page. The bar lies
 * over the content and takes no room of its own, so RoomForCopyBar has to wrap the page and raise
 * its bottom inset. The two meet only in that inset and in BAR_HEIGHT.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { TourTarget } from '@/core/tours/tourTargets';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';
import type { Trip } from '@/records/trip';
import { useCloneTrip } from '@/sharing/useCloneTrip';
import { copyTexts } from '@/sharing/copyTexts';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';

/**
 * Room kept for the bar, not a height set on it: a taller button needs a larger number, or it
 * covers the end of the page.
 */
const BAR_HEIGHT = 60;

/** Lets the page end above the bar, as if the phone's edge was there. */
export function RoomForCopyBar({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  // A phone without a bottom inset gets 20 + 60 = 80, one with an inset of 34 gets 94.
  const bottom = Math.max(insets.bottom, 20) + BAR_HEIGHT;
  // Only what is rendered inside, and reads its insets from this context, ends higher. The other
  // three sides pass through unchanged.
  return (
    <SafeAreaInsetsContext.Provider value={{ ...insets, bottom }}>
      {children}
    </SafeAreaInsetsContext.Provider>
  );
}

/** Floats above the bottom tab: takes a shared trip over into one's own. */
export function CopyTripBar({ trip, shareToken }: { trip: Trip; shareToken: string }) {
  const t = useTexts(copyTexts);
  const { loading, clone } = useCloneTrip();
  const paddingBottom = useTabClearance(space.s);
  return (
    <View style={[styles.bar, { paddingBottom }]}>
      <FloatingActionBackdrop />
      <TourTarget name="tripClone" style={styles.button}>
        <Button
          icon="add"
          title={t('sharing.clone_trip')}
          busy={loading}
          onPress={() =>
            clone({ id: trip.id, type: 'public_trip', shareToken }, coverPhotoOf(trip))
          }
        />
      </TourTarget>
    </View>
  );
}

/**
 * The bar spans the whole width, so box-none lets touches beside the button reach the page
 * beneath.
 */
const styles = StyleSheet.create({
  button: { alignSelf: 'center' },
  bar: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'box-none' },
});
