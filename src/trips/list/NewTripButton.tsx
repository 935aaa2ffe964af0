import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/core/tools/clock';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { FloatingActionBackdrop } from '@/core/ui/FloatingActionBackdrop';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';

import { listTexts } from './listTexts';
import { newTripEntries } from './newTripEntries';
import { NewTripRows } from './NewTripRows';

const SHEET_DISMISS_MS = 320;

/** Floats above the bottom tab. Where there is only one way to a new trip, it takes that. */
export function NewTripButton() {
  const t = useTexts(listTexts);
  const bottom = useTabClearance(space.s);
  const [choosing, setChoosing] = useState(false);
  const isOnlyWay = newTripEntries.length === 1;
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <FloatingActionBackdrop />
      <Button
        icon="add"
        title={t('my_trips.new_trip')}
        onPress={() => (isOnlyWay ? pushOnce(newTripEntries[0].opens) : setChoosing(true))}
      />
      <BottomSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        title={t('my_trips.new_trip_sheet_title')}
      >
        <NewTripRows
          onChoose={({ opens }) => {
            setChoosing(false);
            clock.after(SHEET_DISMISS_MS, () => pushOnce(opens));
          }}
        />
      </BottomSheet>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'box-none' },
});
