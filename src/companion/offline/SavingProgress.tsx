/*
 * Draws a running download as a label with a cancel button above a bar. It keeps no state: status
 * and percent come from the parent, and cancelling is handed back to it.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { offlineLabel } from './offlineLabel';
import type { OfflineStatus } from './offlineState';
import { offlineTexts } from './offlineTexts';

/**
 * `percent` is expected from 0 to 100: it is used unchanged as the bar's width and as the value
 * announced on a scale with those ends.
 */
type Props = { status: OfflineStatus; percent: number; onCancel: () => void };

/** How far the download of a trip is, and the way out of it. */
export function SavingProgress({ status, percent, onCancel }: Props) {
  const t = useTexts(offlineTexts, commonTexts);
  const { colors } = useColors();
  // Used both as the visible text and as the bar's accessible name, so the two can't drift apart.
  const label = offlineLabel(t, status, percent);
  // The button is disabled once the status is `cancelling`, so a second press can't ask for the
  // same thing again.
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <Text weight="medium" style={styles.label}>
          {label}
        </Text>
        <Button
          small
          kind="quiet"
          title={t('common.cancel')}
          disabled={status === 'cancelling'}
          onPress={onCancel}
        />
      </View>
      <View
        accessibilityRole="progressbar"
        accessibilityLabel={label}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
        style={[styles.track, { backgroundColor: colors.backgroundTertiary }]}
      >
        <View
          style={[styles.bar, { width: `${percent}%`, backgroundColor: colors.buttonPrimary }]}
        />
      </View>
    </View>
  );
}

/**
 * `tabular-nums` gives all digits one width, which keeps the label steady while the number climbs.
 * The track clips the bar to its rounded ends.
 */
const styles = StyleSheet.create({
  block: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1, fontVariant: ['tabular-nums'] },
  track: { height: 8, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
});
