/*
 * Keeps a button over the list that leads to a new trip in two steps. It opens a sheet of entries,
 * and the chosen entry goes to useNewTrip, whose own sheets are rendered beside the first.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { space } from '@/core/ui/scale';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useTabClearance } from '@/core/ui/useLayout';

import { listTexts } from './listTexts';
import { newTripEntries } from './newTripEntries';
import { NewTripRows } from './NewTripRows';
import { useNewTrip } from './useNewTrip';

/** Floats above the bottom tab. */
export function NewTripButton() {
  const t = useTexts(listTexts);
  const bottom = useTabClearance(space.s);
  const afterSheet = useAfterSheet();
  const [choosing, setChoosing] = useState(false);
  const { choose, sheets } = useNewTrip();
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <FloatingActionBackdrop />
      <Button icon="add" title={t('my_trips.new_trip')} onPress={() => setChoosing(true)} />
      <BottomSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        title={t('my_trips.new_trip_sheet_title')}
      >
        <NewTripRows
          entries={newTripEntries}
          onChoose={(entry) => {
            // The sheet is closed first, and the choice waits for afterSheet, because a choice may
            // open another sheet or page while this one is still leaving.
            setChoosing(false);
            afterSheet(() => choose(entry));
          }}
        />
      </BottomSheet>
      {sheets}
    </View>
  );
}

/**
 * The bar spans the full width above the list. With 'box-none' it takes no touches itself, so the
 * list can still be scrolled beside the button.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    bottom: 0,
    start: 0,
    end: 0,
    paddingHorizontal: space.l,
    pointerEvents: 'box-none',
  },
});
