/*
 * Lays out the photos picked for a new pin in a row that scrolls sideways, followed by one tile
 * for each way to add more. It keeps no state: presses go to the parent through onAdd and
 * onRemove, and the row changes when the parent passes a new list. The counter and the add tiles
 * both follow the length of that list.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import { MAX_PHOTOS_PER_PIN } from '@/records/pin';

import type { PickedPinPhoto, PinPhotoSource } from '../pin.types';
import { pinViewTexts } from './pinViewTexts';

/**
 * Side of a photo tile and of an add tile alike, exported so that other layouts can reckon with
 * the same size.
 */
export const PICKER_THUMB_SIZE = 72;
/**
 * The first word of each pair is passed to onAdd and also completes the text key, as in
 * pin_photos.camera; the second names the icon. A new source therefore needs a text under the same
 * name.
 */
const SOURCES = [
  ['camera', 'camera'],
  ['library', 'images'],
] as const;

interface Props {
  /**
   * Each client_key must be unique in the list, since it is the React key of the tile; the same
   * key twice would mix up tiles when one is removed.
   */
  photos: PickedPinPhoto[];
  onAdd: (source: PinPhotoSource) => void;
  /**
   * Gets the photo itself and not its place in the row, so the parent can find it even if the list
   * has changed since.
   */
  onRemove: (photo: PickedPinPhoto) => void;
  /** Photos are being chosen. */
  busy: boolean;
}

/** The photos of a new pin, and the ways to add some. */
export function PinPhotoPickerRow({ photos, onAdd, onRemove, busy }: Props) {
  const t = useTexts(pinViewTexts, photoTexts);
  const { colors } = useColors();
  // At MAX_PHOTOS_PER_PIN both add tiles disappear, and removing one photo brings them back. While
  // photos are being chosen the tiles stay in place but are dimmed and disabled, though photos can
  // still be removed.
  const total = photos.length;
  // Taps are kept alive in the scroll view while the keyboard is open; otherwise the first tap on
  // a tile would just close the keyboard.
  return (
    <View style={styles.row}>
      <View style={styles.header}>
        <Text size="small" weight="medium" color="textSecondary">
          {t('pin_photos.photos_label')}
        </Text>
        <Text size="small" color="textSecondary">
          {t('pin_photos.count', { count: total, max: MAX_PHOTOS_PER_PIN })}
        </Text>
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.tiles}
      >
        {photos.map((photo, i) => (
          <View key={photo.client_key}>
            <Picture
              uri={photo.local_uri}
              alt={t('photos.photo_of', { n: i + 1, total })}
              style={styles.tile}
            />
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={t('pin_photos.remove_photo')}
              hitSlop={11}
              onPress={() => onRemove(photo)}
              style={[styles.remove, { borderColor: colors.cardBackground }]}
            >
              <Icon name="close" size={12} tint="#FFFFFF" strokeWidth={3} />
            </Pressable>
          </View>
        ))}
        {total < MAX_PHOTOS_PER_PIN &&
          SOURCES.map(([source, icon]) => (
            <Pressable
              key={source}
              accessibilityRole="button"
              accessibilityLabel={t(`pin_photos.${source}`)}
              aria-disabled={busy}
              disabled={busy}
              onPress={() => onAdd(source)}
              style={({ pressed }) => [
                styles.tile,
                styles.add,
                { borderColor: colors.inputBorder },
                (busy || pressed) && styles.dim,
              ]}
            >
              <Icon name={icon} size={22} color="primary" />
              <Text size="caption" numberOfLines={1} maxFontSizeMultiplier={1.3}>
                {t(`pin_photos.${source}`)}
              </Text>
            </Pressable>
          ))}
      </ScrollView>
    </View>
  );
}

/**
 * With the hitSlop of 11 on each side, a badge of 22 asks for a touch area of 44. It stands 6
 * outside its photo, which the padding of the tiles must match, or the scroll view would cut it
 * off. It is a sibling of the picture because the tile clips its own content.
 */
const BADGE = 22;
const styles = StyleSheet.create({
  row: { gap: space.xs },
  header: { flexDirection: 'row', justifyContent: 'space-between' },
  // Room for the badges that stand out.
  tiles: { gap: 10, paddingTop: 6, paddingEnd: 6 },
  tile: {
    width: PICKER_THUMB_SIZE,
    height: PICKER_THUMB_SIZE,
    borderRadius: radius.m,
    overflow: 'hidden',
  },
  add: { borderWidth: 1, alignItems: 'center', justifyContent: 'center', gap: space.xs },
  dim: { opacity: 0.6 },
  remove: {
    position: 'absolute',
    top: -6,
    end: -6,
    width: BADGE,
    height: BADGE,
    borderRadius: BADGE / 2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.75)',
  },
});
