import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';

interface Props {
  name: string;
  photos: string[];
  /** More may be on their way. */
  isLoading: boolean;
}

/** The photos of a restaurant, one at a time and round again. */
export function RestaurantPhotos({ name, photos, isLoading }: Props) {
  const t = useTexts(commonTexts);
  const [chosen, setChosen] = useState(0);
  const index = chosen < photos.length ? chosen : 0;
  if (!photos.length && isLoading) return <Skeleton height={HEIGHT} radius={0} />;
  const button = (icon: 'chevron-back' | 'chevron-forward', word: string, step: number) => (
    <IconButton
      kind="floating"
      size={20}
      icon={icon}
      label={t('common.labelled', { label: word, text: name })}
      onPress={() => setChosen((index + step + photos.length) % photos.length)}
    />
  );
  return (
    <View>
      <Picture uri={photos[index]} alt="" style={styles.photo} />
      {photos.length > 1 && (
        <>
          <View style={styles.steps}>
            {button('chevron-back', t('common.previous'), -1)}
            {button('chevron-forward', t('common.next'), 1)}
          </View>
          <View style={styles.count}>
            <Text size="caption" weight="bold" lightColor="#FFFFFF" darkColor="#FFFFFF">
              {`${index + 1} / ${photos.length}`}
            </Text>
          </View>
        </>
      )}
    </View>
  );
}

const HEIGHT = 150;

const styles = StyleSheet.create({
  photo: { height: HEIGHT },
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
