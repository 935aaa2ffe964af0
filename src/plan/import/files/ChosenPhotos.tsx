import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';

import { type ImportFile, MOST_PHOTOS } from './checkFile';
import { fileTexts } from './fileTexts';

type Props = {
  photos: readonly ImportFile[];
  disabled: boolean;
  onAdd: () => void;
  onChange: (photos: readonly ImportFile[]) => void;
};

export function ChosenPhotos({ photos, disabled, onAdd, onChange }: Props) {
  const t = useTexts(fileTexts);
  const { colors } = useColors();
  const { length: chosen } = photos;
  return (
    <View style={styles.photos}>
      <View style={styles.tiles}>
        {photos.map((photo) => (
          <View key={photo.uri}>
            <Picture uri={photo.uri} alt={photo.name ?? ''} style={styles.tile} />
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={t('trip.import_remove', { name: photo.name })}
              aria-disabled={disabled}
              disabled={disabled}
              hitSlop={10}
              onPress={() => onChange(photos.filter((one) => one !== photo))}
              style={[styles.remove, { borderColor: colors.cardBackground }]}
            >
              <Icon name="close" size={12} tint="#FFFFFF" strokeWidth={3} />
            </Pressable>
          </View>
        ))}
        {chosen < MOST_PHOTOS && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t('trip.import_add_photos')}
            aria-disabled={disabled}
            disabled={disabled}
            onPress={onAdd}
            style={({ pressed }) => [
              styles.tile,
              styles.add,
              { borderColor: colors.primary },
              (disabled || pressed) && styles.dim,
            ]}
          >
            <Icon name="add" size={24} color="primary" />
          </Pressable>
        )}
      </View>
      <View style={styles.foot}>
        <Text size="small" color="textSecondary">
          {t('trip.import_photos', { chosen, max: MOST_PHOTOS })}
        </Text>
        <Button
          small
          kind="quiet"
          title={t('trip.import_clear_all')}
          disabled={disabled}
          onPress={() => onChange([])}
        />
      </View>
    </View>
  );
}

const BADGE = 24;
const styles = StyleSheet.create({
  photos: { gap: space.xs },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tile: { width: 80, height: 80, borderRadius: radius.m, overflow: 'hidden' },
  add: { borderWidth: 1, borderStyle: 'dashed', alignItems: 'center', justifyContent: 'center' },
  dim: { opacity: 0.5 },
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
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
