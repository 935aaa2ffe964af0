/*
 * Shows small tiles for the photos of a pin, marks the selected one and offers a last tile for
 * adding. The selection belongs to the parent: a press reports the index, and the border moves
 * once selectedIndex comes back changed. Tiles prefer the phone's own copy and then the thumbnail,
 * through pinPhotoUri.
 */
import { Pressable, ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { Icon } from '@/core/ui/Icon';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import { MAX_PHOTOS_PER_PIN } from '@/records/pin';

import type { PinPhoto } from '../pin.types';
import { pinPhotoUri } from './pinPhoto';
import { pinViewTexts } from './pinViewTexts';

interface Props {
  photos: PinPhoto[];
  selectedIndex: number;
  onSelect: (index: number) => void;
  /**
   * Leave it out where photos can't be added. The tile also goes away once the pin has
   * MAX_PHOTOS_PER_PIN photos, even if this is given.
   */
  onAdd?: () => void;
}

/** All photos of a pin at a glance, and a tile that adds one. */
export function PinPhotoStrip({ photos, selectedIndex, onSelect, onAdd }: Props) {
  const t = useTexts(pinViewTexts, photoTexts);
  const { colors } = useColors();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.strip}
    >
      {photos.map((photo, i) => {
        // Just queued photos are dimmed and announced as waiting; a pending one looks like an
        // approved one here.
        const isWaiting = photo.status === 'queued';
        const name = t('photos.photo_of', { n: i + 1, total: photos.length });
        // A photo with a client_key keeps its tile when it gains an id later, so the picture isn't
        // mounted anew. The index is the last resort, and it shifts when an earlier photo is
        // removed.
        return (
          <Pressable
            key={photo.client_key ?? photo.id ?? i}
            accessibilityRole="button"
            accessibilityLabel={isWaiting ? `${name}, ${t('pin_photos.waiting_to_upload')}` : name}
            {...chosenState(i === selectedIndex)}
            onPress={() => onSelect(i)}
            style={[
              styles.tile,
              { borderColor: i === selectedIndex ? colors.primary : 'transparent' },
            ]}
          >
            <Picture
              uri={pinPhotoUri(photo, 'thumb')}
              alt=""
              style={[styles.picture, isWaiting && styles.waiting]}
            />
          </Pressable>
        );
      })}
      {onAdd && photos.length < MAX_PHOTOS_PER_PIN && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('pin_photos.add_photo')}
          onPress={onAdd}
          style={[styles.tile, styles.add, { borderColor: colors.inputBorder }]}
        >
          <Icon name="add" size={20} color="primary" />
          <Text size="caption" numberOfLines={1} maxFontSizeMultiplier={1.2}>
            {t('pin_photos.add')}
          </Text>
        </Pressable>
      )}
    </ScrollView>
  );
}

/**
 * Every photo tile has the border of 2, transparent when not selected, so selecting one doesn't
 * move or resize its picture. The add tile lists its style after the tile's, which makes its
 * border 1.
 */
const styles = StyleSheet.create({
  strip: { gap: space.s },
  tile: { width: 56, height: 56, borderRadius: radius.s, borderWidth: 2, overflow: 'hidden' },
  picture: { flex: 1 },
  waiting: { opacity: 0.7 },
  add: { borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
