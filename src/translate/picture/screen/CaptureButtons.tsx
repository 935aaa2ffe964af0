/*
 * Draws the two ways to a photo side by side: the gallery, as the secondary button, and the
 * camera. A press only calls the screen object passed in, so the work itself is done there.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';

import { pictureTexts } from './pictureTexts';
import type { PictureScreen } from './usePictureScreen';

export function CaptureButtons({ screen }: { screen: PictureScreen }) {
  const t = useTexts(pictureTexts);
  // Both buttons are locked together, so that no second photo is begun from here while one is
  // being processed.
  const disabled = screen.state.isProcessing;
  return (
    <View style={styles.row}>
      <View style={styles.half}>
        <Button
          wide
          kind="secondary"
          icon="image"
          title={t('picture_translate.gallery')}
          disabled={disabled}
          onPress={screen.pick}
        />
      </View>
      <View style={styles.half}>
        <Button
          wide
          icon="camera"
          title={t('picture_translate.camera')}
          disabled={disabled}
          onPress={screen.capture}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  half: { flex: 1 },
});
