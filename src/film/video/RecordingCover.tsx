import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { clock } from '@/platform/clock/clock';

import { StopRecording } from './StopRecording';
import { videoTexts } from './videoTexts';

const SHOWN_MS = 3000;

/** Lies unseen over a film for as long as it is recorded. A tap shows for a moment how to stop. */
export function RecordingCover({ onStop }: { onStop: () => void }) {
  const t = useTexts(videoTexts);
  const { top } = useSafeAreaInsets();
  const [begun] = useState(() => clock.now());
  const [taps, setTaps] = useState(0);
  useEffect(() => {
    if (taps) return clock.after(SHOWN_MS, () => setTaps(0));
  }, [taps]);
  return (
    <Pressable
      style={StyleSheet.absoluteFill}
      accessibilityRole="button"
      accessibilityLabel={t('video.recording')}
      onPress={() => setTaps((count) => count + 1)}
    >
      {taps > 0 && (
        <View style={[styles.stop, { top: top + space.m }]}>
          <StopRecording begun={begun} onPress={onStop} />
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({ stop: { position: 'absolute', alignSelf: 'center' } });
