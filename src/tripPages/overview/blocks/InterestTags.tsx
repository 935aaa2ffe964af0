import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { focusTagTexts } from '@/trips/tags/focusTagTexts';

type TagKey = keyof typeof focusTagTexts.rows;

/** What the traveller asked the trip to be about. */
export function InterestTags({ tags }: { tags: string[] }) {
  const t = useTexts(focusTagTexts);
  const { colors } = useColors();
  const known = tags
    .map((tag) => `focus_tags.${tag}`)
    .filter((key): key is TagKey => Object.hasOwn(focusTagTexts.rows, key));
  if (!known.length) return null;
  return (
    <View style={styles.tags}>
      {known.map((key) => (
        <View key={key} style={[styles.tag, { backgroundColor: colors.primaryLight }]}>
          <Text tinted size="small" weight="medium" color="primary">
            {t(key)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tags: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    marginTop: space.l,
    marginHorizontal: space.l,
  },
  tag: { paddingHorizontal: space.m, paddingVertical: 6, borderRadius: radius.round },
});
