import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { DayItinerary } from '@/records/trip';
import type { ShownFrom } from '@/trips/copies/loadDetails';

import { stopsOfDay } from './shownStop';
import { StopSummary } from './StopSummary';

interface Props {
  day: DayItinerary;
  /** Which of its stops show; left out, all of them. */
  indices?: readonly number[];
  from?: ShownFrom;
  onDetails?: (index: number) => void;
}

/** Stops of a day in a sheet, with the numbers that they have on the map. */
export function StopSummaryList({ day, indices, from, onDetails }: Props) {
  const { colors } = useColors();
  const shown = stopsOfDay(day).filter(({ place }) => indices?.includes(place.index) ?? true);
  return shown.map(({ key, stop, place }, row) => (
    <View
      key={key}
      style={[styles.row, row > 0 && styles.ruled, { borderColor: colors.separator }]}
    >
      <StopSummary
        stop={stop}
        place={place}
        from={from}
        onDetails={onDetails && (() => onDetails(place.index))}
      />
    </View>
  ));
}

const styles = StyleSheet.create({
  row: { paddingBottom: space.m },
  ruled: { paddingTop: space.m, borderTopWidth: StyleSheet.hairlineWidth },
});
