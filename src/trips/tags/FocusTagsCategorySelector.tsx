/*
 * Measures first and arranges afterwards: the container's width comes from onLayout, the chips'
 * widths from a TagRuler that is mounted only until it has reported. arrangeTags turns both into
 * rows, and the button at the end of the last one opens the sheet. Chips and sheet edit the same
 * selectedTags and hand a new array to onTagsChange; the selection itself belongs to the caller.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';

import { arrangeTags, calculateLocaleGap } from './arrangeTags';
import { type FocusTagCategory, toggleTag } from './focusTags';
import { MoreTagsButton } from './MoreTagsButton';
import { TagChip } from './TagChip';
import { TagRuler, type TagWidths } from './TagRuler';
import { TagSheet } from './TagSheet';

type Props = {
  selectedTags?: readonly string[];
  onTagsChange: (tags: string[]) => void;
  disabled?: boolean;
};

/** What a trip is about: a few rows of tags, and all of them behind "More". */
export function FocusTagsCategorySelector({
  selectedTags = [],
  onTagsChange,
  disabled = false,
}: Props) {
  const locale = useLocale();
  const { fontScale } = useWindowDimensions();
  // 0 until the first layout, which keeps the rows empty. The container is rounded down and each
  // chip up, so that fractions cannot overfill a row: 330.7 counts as 330, a chip of 159.2 as 160.
  const [width, setWidth] = useState(0);
  const [measured, setMeasured] = useState<TagWidths & { with: string }>();
  const [open, setOpen] = useState(false);
  // Held outside the sheet, so that the category last looked at is still set when it opens again.
  const [category, setCategory] = useState<FocusTagCategory>('activities');

  const lettering = `${locale} ${fontScale}`;
  // Chip widths depend on language and font scale. When either changes, the old widths no longer
  // count: the rows vanish, and a ruler with a new key, and so an empty map, measures again.
  const widths = measured?.with === lettering ? measured : undefined;
  const gap = calculateLocaleGap(locale, width);
  const shown =
    widths && width > 0
      ? arrangeTags(widths.tags, selectedTags, { width, gap, moreWidth: widths.more })
      : { rows: [], hidden: [], icons: [] };
  // -1 while there are no rows, so no button is drawn then. The last row may itself be empty and
  // hold the button alone.
  const last = shown.rows.length - 1;

  return (
    <View
      testID="focus-tags-compact"
      style={styles.rows}
      onLayout={({ nativeEvent }) => setWidth(Math.floor(nativeEvent.layout.width))}
    >
      {!widths && (
        <TagRuler key={lettering} onMeasured={(all) => setMeasured({ ...all, with: lettering })} />
      )}
      {shown.rows.map((row, index) => (
        <View key={index} testID={`focus-tags-row-${index}`} style={[styles.row, { gap }]}>
          {row.map((tag) => (
            <TagChip
              key={tag}
              testID={`focus-tag-${tag}`}
              value={tag}
              stretched
              selected={selectedTags.includes(tag)}
              disabled={disabled}
              onPress={() => onTagsChange(toggleTag(selectedTags, tag))}
            />
          ))}
          {index === last && (
            <MoreTagsButton
              testID="focus-tags-more"
              hidden={shown.hidden.length}
              icons={shown.icons}
              disabled={disabled}
              onPress={() => setOpen(true)}
            />
          )}
        </View>
      ))}
      <TagSheet
        visible={open}
        onClose={() => setOpen(false)}
        selected={selectedTags}
        onChange={onTagsChange}
        disabled={disabled}
        category={category}
        onCategory={setCategory}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: space.s },
  row: { flexDirection: 'row' },
});
