/*
 * Shows a trip's tags as small wrapping labels that cannot be pressed; a tag that the app does not
 * know appears in plain words without a picture.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { getTagDisplay } from './focusTags';

/** What the trip is about. */
export function TripTags({ tags }: { tags: readonly string[] }) {
  const locale = useLocale();
  const { colors } = useColors();
  return (
    <View style={styles.row}>
      {tags.map((tag) => (
        <Text
          key={tag}
          tinted
          size="caption"
          color="textSecondary"
          style={[styles.tag, { backgroundColor: colors.backgroundTertiary }]}
        >
          {getTagDisplay(tag, locale)}
        </Text>
      ))}
    </View>
  );
}

/**
 * On iOS a Text clips its background to rounded corners only with `overflow: 'hidden'`.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: {
    paddingHorizontal: space.s,
    paddingVertical: 3,
    borderRadius: radius.s,
    overflow: 'hidden',
  },
});
