import { Pressable, ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Picture } from '@/platform/pictures/pictures';

import { commonTexts } from '../../texts/commonTexts';
import { useTexts } from '../../texts/useTexts';
import { radius, space } from '../scale';
import { photoTexts } from './photoTexts';

type Props = {
  /** What they show. */
  name: string;
  photos: string[];
  onPress?: (photos: string[], index: number) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Small photos side by side. Nothing without any. */
export function PhotoStrip({ name, photos, onPress, style, testID }: Props) {
  const t = useTexts(photoTexts, commonTexts);
  if (!photos.length) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={[styles.photos, style]}
    >
      {photos.map((photo, i) => {
        const place = t('photos.photo_of', { n: i + 1, total: photos.length });
        const label = t('common.labelled', { label: name, text: place });
        return (
          <Pressable
            key={photo}
            accessibilityRole={onPress && 'button'}
            accessibilityLabel={label}
            disabled={!onPress}
            onPress={() => onPress?.(photos, i)}
            testID={testID && `${testID}-${i}`}
          >
            <Picture uri={photo} alt="" style={styles.photo} />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  photos: { gap: space.s },
  photo: { width: 120, height: 84, borderRadius: radius.s, overflow: 'hidden' },
});
