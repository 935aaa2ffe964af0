/*
 * Puts the list and the chosen trip side by side. The selection lives here: a press in the list
 * sets it, the list marks it, and the detail column shows it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { useSplitView } from '@/core/ui/useLayout';

import { MyTrips } from './MyTrips';
import { TripDetailColumn } from './TripDetailColumn';

type Props = { userId: number; justSignedIn?: boolean };

/** The list, and beside it the trip that was chosen there. */
export function MyTripsSplitView({ userId, justSignedIn }: Props) {
  const { listWidth } = useSplitView();
  const { colors } = useColors();
  // Null until a trip is chosen. A deletion clears it only if that trip is still the selected one:
  // with 5 selected, deleting 6 changes nothing. The detail column is keyed by it, so no state
  // passes from one trip to the next.
  const [selected, setSelected] = useState<number | null>(null);
  return (
    <View style={styles.columns}>
      <View style={[styles.list, { width: listWidth, borderColor: colors.separator }]}>
        <MyTrips
          singleColumn
          userId={userId}
          width={listWidth}
          onTripPress={setSelected}
          selectedTripId={selected}
          onTripDeleted={(id) => setSelected((now) => (now === id ? null : now))}
          justSignedIn={justSignedIn}
        />
      </View>
      <View style={styles.detail}>
        <TripDetailColumn key={selected} preferenceId={selected} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  list: { borderEndWidth: StyleSheet.hairlineWidth },
  detail: { flex: 1 },
});
