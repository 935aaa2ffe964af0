/*
 * Puts a small badge at the map's foot when the map is a saved one or a sketch, and nothing
 * otherwise. Both kinds share the same words and shape, but only the sketch can be pressed, to try
 * for the real map again.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { FootNote } from './FootNote';
import { mapTexts } from './mapTexts';

/** Says which map this is, when it is not the usual one. */
export function MapNotice({
  kind,
  onRetry,
}: {
  /**
   * Null stands for the usual map, which needs no badge.
   */
  kind: 'saved' | 'sketch' | null;
  onRetry: () => void;
}) {
  const { colors } = useColors();
  const t = useTexts(mapTexts);
  // Comes after the hooks, because React needs the same hooks in the same order when the kind
  // changes between renders.
  if (!kind) return null;
  const isSaved = kind === 'saved';
  const backgroundColor = isSaved ? colors.successBackground : colors.cardBackground;
  // An icon and a text without a frame of their own, since the two kinds are wrapped differently
  // below.
  const words = (
    <>
      <Icon
        name={isSaved ? 'check-circle' : 'refresh'}
        size={14}
        color={isSaved ? 'priceLowest' : 'primary'}
      />
      <Text size="caption" weight="medium" color={isSaved ? 'text' : 'textSecondary'}>
        {t(isSaved ? 'offline.badge' : 'map.sketch')}
      </Text>
    </>
  );
  // The sketch badge is small, so its touch area reaches 10 beyond each edge. Screen readers hear
  // what pressing it does, not the text that is seen.
  return (
    <FootNote>
      {isSaved ? (
        // A finger on it means the map.
        <View pointerEvents="none" style={[styles.badge, { backgroundColor }]}>
          {words}
        </View>
      ) : (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('map.try_again')}
          hitSlop={10}
          onPress={onRetry}
          style={[styles.badge, { backgroundColor }]}
        >
          {words}
        </Pressable>
      )}
    </FootNote>
  );
}

/**
 * Centred by itself, the badge is only as wide as its words, and the rest of the foot stays free
 * for the map.
 */
const styles = StyleSheet.create({
  badge: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 14,
    boxShadow: '0px 1px 6px rgba(0, 0, 0, 0.15)',
  },
});
