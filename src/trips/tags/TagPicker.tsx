/*
 * Shows a heading and a wrapping group of chips for each category of FOCUS_TAGS, with nothing
 * measured or hidden. The selection belongs to the caller: a press passes on a new array made by
 * toggleTag, and the chip changes once `selected` comes back changed.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { FOCUS_TAGS, type FocusTagCategory, getTagDisplay, toggleTag } from './focusTags';
import { focusTagTexts } from './focusTagTexts';

type Props = {
  /**
   * May hold tags that FOCUS_TAGS does not know. They get no chip here, but stay in the array when
   * others are toggled: from ['old_tag'], a press on diving gives ['old_tag', 'diving'].
   */
  selected: readonly string[];
  onChange: (tags: string[]) => void;
  disabled?: boolean;
};

/** All tags, category by category. */
export function TagPicker({ selected, onChange, disabled }: Props) {
  const t = useTexts(focusTagTexts);
  const locale = useLocale();
  return (
    <View style={styles.categories}>
      {(Object.keys(FOCUS_TAGS) as FocusTagCategory[]).map((category) => (
        <View key={category} style={styles.category}>
          <Text heading weight="bold">
            {t(`focus_tags.categories.${category}`)}
          </Text>
          <View style={styles.tags}>
            {Object.keys(FOCUS_TAGS[category]).map((tag) => (
              <Chip
                key={tag}
                title={getTagDisplay(tag, locale)}
                selected={selected.includes(tag)}
                disabled={disabled}
                onPress={() => onChange(toggleTag(selected, tag))}
              />
            ))}
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  categories: { gap: space.xl },
  category: { gap: space.m },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
