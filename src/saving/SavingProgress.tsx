/*
 * Draws the progress of a download as a line of text with a cancel button, and a bar below. The
 * button is disabled once the status is `cancelling`, so a second press can't ask again.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { offlineLabel } from './offlineLabel';
import type { OfflineStatus } from './offlineState';
import { offlineTexts } from './offlineTexts';

type Props = { status: OfflineStatus; percent: number; onCancel: () => void };

/** How far the download of a trip is, and the way out of it. */
export function SavingProgress({ status, percent, onCancel }: Props) {
  const t = useTexts(offlineTexts, commonTexts);
  // Made once and used twice: as the visible text and as the label of the bar, so the two can't
  // differ.
  const label = offlineLabel(t, status, percent);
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
      <ProgressBar percent={percent} label={label} />
    </View>
  );
}

/**
 * The label takes the room the button leaves, and its figures are equally wide, so the text
 * doesn't jitter as the numbers change.
 */
const styles = StyleSheet.create({
  block: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1, fontVariant: ['tabular-nums'] },
});
