/*
 * Fills a bottom sheet with one page of chips at a time, a strip to switch the category, and a
 * line with the number of chosen tags. TagSheet deals with height and closing and passes the rest
 * to TagList, which shows either the current category or, in review, the chosen tags. Category and
 * selection belong to the caller; only the review switch is kept here. Changes go out at once
 * through onChange, so "Done" merely closes.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { CategoryStrip } from './CategoryStrip';
import { FOCUS_TAGS, type FocusTagCategory, toggleTag } from './focusTags';
import { focusTagTexts } from './focusTagTexts';
import { TagChip } from './TagChip';

type Props = {
  selected: readonly string[];
  onChange: (tags: string[]) => void;
  disabled: boolean;
  category: FocusTagCategory;
  onCategory: (category: FocusTagCategory) => void;
};

type SheetProps = Props & { visible: boolean; onClose: () => void };

/** All tags, category by category, and what has been chosen of them. */
export function TagSheet({ visible, onClose, ...tags }: SheetProps) {
  const t = useTexts(focusTagTexts);
  const { height } = useWindowDimensions();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('focus_tags.customize_trip')}
      scroll={false}
      padded={false}
      maxHeight={height * 0.8}
      footer={<Button wide title={t('focus_tags.done')} onPress={onClose} />}
    >
      {/* As high with few tags as with many: the categories stay where the thumb is. */}
      <View style={[styles.content, { height: height * 0.8 }]}>
        <TagList {...tags} />
      </View>
    </BottomSheet>
  );
}

/**
 * A chosen tag that FOCUS_TAGS does not know belongs to no category, so the review is where it can
 * be seen and dropped.
 */
function TagList({ selected, onChange, disabled, category, onCategory }: Props) {
  const t = useTexts(focusTagTexts);
  const [reviews, setReviews] = useState(false);
  // Without the check on length, dropping the last chosen tag would leave an empty page; with it,
  // the category comes back.
  const isReview = reviews && selected.length > 0;
  // In review the chips keep the order of `selected`, to which toggleTag appends. Each of them is
  // selected, so a press can only remove it.
  const values = isReview ? selected : Object.keys(FOCUS_TAGS[category]);
  return (
    <>
      <ScrollView contentContainerStyle={styles.page}>
        <Text heading weight="bold">
          {t(isReview ? 'focus_tags.selected_tags' : `focus_tags.categories.${category}`)}
        </Text>
        <View style={styles.tags}>
          {values.map((tag) => (
            <TagChip
              key={tag}
              value={tag}
              icon={isReview ? 'close' : undefined}
              selected={selected.includes(tag)}
              disabled={disabled}
              onPress={() => onChange(toggleTag(selected, tag))}
            />
          ))}
        </View>
      </ScrollView>
      <CategoryStrip
        chosen={isReview ? undefined : category}
        tags={selected}
        disabled={disabled}
        onChoose={(next) => {
          // Both calls are needed: during a review the page ignores the category, so a change of
          // category alone would not bring its tags into view.
          setReviews(false);
          onCategory(next);
        }}
      />
      <View style={styles.count}>
        {selected.length > 0 && (
          <>
            <Button
              kind="quiet"
              small
              title={t('focus_tags.tags_selected', { count: selected.length })}
              onPress={() => setReviews(true)}
            />
            <Button
              kind="quiet"
              small
              title={t('focus_tags.clear')}
              disabled={disabled}
              onPress={() => onChange([])}
            />
          </>
        )}
      </View>
    </>
  );
}

/**
 * The minHeight of `count` holds its line open while nothing is chosen, so that the strip above
 * does not jump when the buttons appear.
 */
const styles = StyleSheet.create({
  content: { flexShrink: 1 },
  page: { paddingHorizontal: space.xl, paddingVertical: space.m, gap: space.m },
  tags: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s, columnGap: space.xs },
  count: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
});
