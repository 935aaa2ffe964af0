import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing';

import { COVER_HEIGHT, coverScene, lookOf } from './coverScene';

/** Only decorates: the list knows no photo of its trips. */
export function TripCover({ place, width }: { place: string; width: number }) {
  const { isDarkMode } = useColors();
  return (
    <View aria-hidden style={[styles.cover, isDarkMode && styles.dim]}>
      <Drawing width={width} height={COVER_HEIGHT} shapes={coverScene(lookOf(place), width)} />
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { height: COVER_HEIGHT, overflow: 'hidden' },
  dim: { opacity: 0.65 },
});
