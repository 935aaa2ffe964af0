/*
 * Shows one large photo with arrows, a counter and a strip of small ones to choose from. The
 * arrows and the strip set the same chosen number, from which the large photo, the counter and the
 * highlight in the strip follow. With no photos there is a placeholder while loading, and a lone
 * photo comes without controls.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { IconButton } from '@/core/ui/IconButton';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';

interface Props {
  name: string;
  photos: string[];
  /** More may be on their way. */
  isLoading: boolean;
}

/** The photos of a restaurant, one at a time and round again. */
export function RestaurantPhotos({ name, photos, isLoading }: Props) {
  const t = useTexts(commonTexts, photoTexts);
  const { colors } = useColors();
  const [chosen, setChosen] = useState(0);
  // The list can change while a number is chosen. With 4 chosen and only 3 photos left, the first
  // is shown instead of nothing.
  const index = chosen < photos.length ? chosen : 0;
  if (!photos.length && isLoading) return <Skeleton height={HEIGHT} radius={0} />;
  // Adding the length keeps the sum from going below zero, as % keeps the sign in JavaScript. Of 7
  // photos, back from the first gives (0 - 1 + 7) % 7 = 6, and on from the last gives (6 + 1 + 7)
  // % 7 = 0.
  const button = (icon: 'chevron-back' | 'chevron-forward', word: string, step: number) => (
    <IconButton
      kind="floating"
      size={20}
      icon={icon}
      label={t('common.labelled', { label: word, text: name })}
      onPress={() => setChosen((index + step + photos.length) % photos.length)}
    />
  );
  // Also covers no photos at all, where the picture gets no address. The arrows thus exist only
  // from two photos on, and never divide by zero.
  if (photos.length < 2) return <Picture uri={photos[0]} alt="" style={styles.photo} />;
  // Photos beyond the strip are reached with the arrows; then no small one is highlighted.
  return (
    <View>
      <View>
        <Picture uri={photos[index]} alt="" style={styles.photo} />
        <View style={styles.steps}>
          {button('chevron-back', t('common.previous'), -1)}
          {button('chevron-forward', t('common.next'), 1)}
        </View>
        <View style={styles.count}>
          <Text size="caption" weight="bold" lightColor="#FFFFFF" darkColor="#FFFFFF">
            {`${index + 1} / ${photos.length}`}
          </Text>
        </View>
      </View>
      <View style={styles.strip}>
        {photos.slice(0, IN_STRIP).map((photo, i) => (
          <Pressable
            key={i}
            accessibilityRole="button"
            accessibilityLabel={t('common.labelled', {
              label: t('photos.photo_of', { n: i + 1, total: photos.length }),
              text: name,
            })}
            {...chosenState(i === index)}
            hitSlop={space.xs}
            onPress={() => setChosen(i)}
            style={[styles.small, i === index ? { borderColor: colors.primary } : styles.dimmed]}
          >
            <Picture uri={photo} alt="" style={styles.fill} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const HEIGHT = 150;
/** So many small ones fit below the photo on every phone. */
const IN_STRIP = 5;

/**
 * Each small photo has a transparent border, so choosing it changes the colour and not the size.
 * The layer of arrows covers the whole photo but takes touches only on its buttons, and the
 * counter takes none.
 */
const styles = StyleSheet.create({
  photo: { height: HEIGHT },
  fill: { flex: 1 },
  strip: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingTop: space.s },
  small: {
    width: 45,
    height: 35,
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: 'transparent',
    overflow: 'hidden',
  },
  dimmed: { opacity: 0.6 },
  steps: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.s,
    pointerEvents: 'box-none',
  },
  count: {
    position: 'absolute',
    bottom: space.s,
    end: space.s,
    paddingHorizontal: 10,
    paddingVertical: space.xs,
    borderRadius: radius.round,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
    pointerEvents: 'none',
  },
});
