import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';
import { Picture } from '@/platform/pictures/pictures';

import { COVER_HEIGHT, coverScene, lookOf } from './coverScene';

type Props = { place: string; width: number; photo: string | undefined };

/** A picture of the trip, or a drawn one as long as there is none. */
export function TripCover({ place, width, photo }: Props) {
  const { isDarkMode } = useColors();
  const [failed, setFailed] = useState<string | null>(null);
  return (
    <View aria-hidden style={[styles.cover, isDarkMode && styles.dim]}>
      <Drawing width={width} height={COVER_HEIGHT} shapes={coverScene(lookOf(place), width)} />
      {photo && photo !== failed && (
        <Picture
          uri={photo}
          alt=""
          style={StyleSheet.absoluteFill}
          onError={() => setFailed(photo)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { height: COVER_HEIGHT, overflow: 'hidden' },
  dim: { opacity: 0.7 },
});
