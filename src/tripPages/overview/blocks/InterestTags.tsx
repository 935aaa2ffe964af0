import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { getTagName } from '@/trips/tags/focusTags';

import { byTagTexts } from '../byTag/byTagTexts';
import { tagPathOf } from '../byTag/tagPath';
import type { Overview } from '../overview.types';

/** What the traveller asked the trip to be about, and the way to the places for it. */
export function InterestTags({ page: { trip, tripType } }: { page: Overview }) {
  const t = useTexts(byTagTexts);
  const { colors } = useColors();
  const locale = useLocale();
  const tags = (trip.focus_tags ?? []).map((tag) => ({ tag, words: getTagName(tag, locale) }));
  if (!tags.length) return null;
  return (
    <View style={styles.tags}>
      {tags.map(({ tag, words }) => {
        const path = trip.state === 'planned' ? tagPathOf(trip, tripType, tag) : null;
        return (
          <Pressable
            key={tag}
            accessibilityRole={path ? 'button' : undefined}
            accessibilityLabel={path ? t('trip_focus_tags.click_to_filter', { tag: words }) : words}
            disabled={!path}
            hitSlop={space.xs}
            onPress={() => path && pushOnce(path)}
            style={({ pressed }) => [
              styles.tag,
              { backgroundColor: pressed ? colors.buttonSecondaryPressed : colors.primaryLight },
            ]}
          >
            <Text tinted size="small" weight="medium" color="primary">
              {words}
            </Text>
          </Pressable>
        );
      })}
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
  tag: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.round,
  },
});
