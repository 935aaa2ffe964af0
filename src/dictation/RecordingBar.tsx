import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';

import { dictationTexts } from './dictationTexts';
import { RecordingWaveform } from './RecordingWaveform';

type Props = {
  onCancel: () => void;
  onStop: () => void;
  /** Without it there is no button to send. */
  onSend?: () => void;
  /** What stopping comes to, where it does more than that. */
  stopLabel?: string;
  /** The last words are still being heard. */
  finishing?: boolean;
};

/** Stands in for the microphone's button while it records. */
export function RecordingBar({ onCancel, onStop, onSend, stopLabel, finishing = false }: Props) {
  const t = useTexts(dictationTexts);
  return (
    <View style={styles.bar}>
      <IconButton
        icon="close"
        kind="tinted"
        size={20}
        label={t('audio.cancel_recording')}
        disabled={finishing}
        onPress={onCancel}
      />
      <RecordingWaveform height={28} paused={finishing} />
      <IconButton
        icon="stop"
        kind="stop"
        size={18}
        filled
        label={stopLabel ?? t('audio.tap_to_stop_recording')}
        busy={finishing}
        onPress={onStop}
      />
      {onSend && (
        <IconButton
          icon="arrow-up"
          kind="primary"
          label={t('audio.send_command')}
          disabled={finishing}
          onPress={onSend}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.m },
});
