/*
 * Shows a download as a line of text, a bar and its buttons. It holds no state: the caller passes
 * how far things are and whether they rest, and hears of each press through the callbacks.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';
import { Button } from '../ui/Button';
import { ProgressBar } from '../ui/ProgressBar';
import { space } from '../ui/scale';
import { Text } from '../ui/Text';
import { storeTexts } from './storeTexts';

type Props = {
  /** What is under way, and how far. */
  label: string;
  percent: number;
  paused?: boolean;
  /** It rests until the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  /**
   * Without the handler that fits the present state, the button to pause or resume is left out;
   * cancelling is there in every state.
   */
  onPause?: () => void;
  onResume?: () => void;
  onCancel: () => void;
};

/** A large download that can wait, and the ways to stop it. */
export function DownloadProgress(props: Props) {
  const { percent, paused, waitsForWifi, onPause, onResume, onCancel } = props;
  const t = useTexts(commonTexts, storeTexts);
  // Waiting for Wi-Fi takes the place of the caller's label, in the text and on the bar alike.
  const label = waitsForWifi ? t('downloadCenter.waits_for_wifi', { percent }) : props.label;
  const goOn = paused ? onResume : onPause;
  return (
    <View style={styles.block}>
      <Text size="small" weight="medium" aria-live="polite" style={styles.label}>
        {label}
      </Text>
      <ProgressBar percent={percent} label={label} />
      <View style={styles.buttons}>
        <Button kind="quiet" title={t('common.cancel')} onPress={onCancel} />
        {goOn && (
          <Button
            kind={paused ? 'primary' : 'secondary'}
            title={t(paused ? 'common.resume' : 'common.pause')}
            onPress={goOn}
          />
        )}
      </View>
    </View>
  );
}

/**
 * Tabular digits are equally wide, so the label doesn't jitter while the percentage changes.
 */
const styles = StyleSheet.create({
  block: { gap: space.m },
  label: { fontVariant: ['tabular-nums'] },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.s },
});
