/*
 * Shows a finished poster as a button, sized to the picture's own shape. The shape is unknown
 * until the picture has loaded, so it starts at 2:3 and is corrected by onLoad. The width is
 * derived from the room on offer, and the height follows from the aspect ratio.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { LoadingPicture } from '@/core/ui/photos/LoadingPicture';
import { radius, space, touch } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { TripSummaryVariant } from '@/records/tripSummary';
import { Picture } from '@/platform/pictures/pictures';

import { VARIANT_TITLE_KEYS } from './posterRules';
import { posterTexts } from './posterTexts';

interface Props {
  uri: string;
  variant: TripSummaryVariant;
  onPress: () => void;
  /** The room that it may fill; by default the width of the page. */
  fitBox?: { width: number; height: number };
}

/** A finished poster in its own shape, which opens over the whole window. */
export function PosterPicture({ uri, variant, onPress, fitBox }: Props) {
  const t = useTexts(posterTexts);
  const { colors } = useColors();
  // The ratio is kept together with the uri it was measured on. When the uri changes, the old
  // ratio stops counting in the same render, with no effect needed to reset it.
  const [known, setKnown] = useState({ uri, ratio: 2 / 3 });
  const aspectRatio = known.uri === uri ? known.ratio : 2 / 3;
  // The largest width that fits both ways. A 900 by 1200 picture has ratio 0.75; in a box of 500
  // by 400 that gives min(500, 300) = 300, and so a height of 400. At least 1 is kept for a box
  // that has no room yet.
  const width = fitBox
    ? Math.max(1, Math.floor(Math.min(fitBox.width, fitBox.height * aspectRatio)))
    : ('100%' as const);
  // The label sits on the Pressable and names poster and action, so the picture inside has an
  // empty alt and isn't described a second time. onLoad skips sizes of zero, which would make the
  // ratio useless for layout.
  const title = t(VARIANT_TITLE_KEYS[variant]);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}: ${t('trip_summary_generator.split.view_full_screen')}`}
      onPress={onPress}
      style={{ width, aspectRatio }}
      testID={`trip-summary-image-${variant}`}
    >
      <Picture
        uri={uri}
        alt=""
        contentFit="contain"
        waiting={<LoadingPicture />}
        onLoad={({ width: w, height: h }) => w > 0 && h > 0 && setKnown({ uri, ratio: w / h })}
        style={[styles.picture, { borderColor: colors.separator }]}
      />
      <View style={styles.expand}>
        <Icon name="expand" size={20} tint="#FFFFFF" />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  picture: {
    width: '100%',
    height: '100%',
    borderRadius: radius.m,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  expand: {
    position: 'absolute',
    end: space.s,
    bottom: space.s,
    width: touch,
    height: touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
});
