/*
 * Puts a tag's display name on a Chip, with the same margins and padding wherever it stands, so
 * that the widths measured in the ruler hold for the rows.
 */
import { StyleSheet } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import type { IconName } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';

import { getTagDisplay } from './focusTags';

type Props = {
  value: string;
  selected?: boolean;
  icon?: IconName;
  disabled?: boolean;
  /** As wide as its row leaves room for. */
  stretched?: boolean;
  onPress: () => void;
  testID?: string;
};

export function TagChip({ value, selected = false, stretched, ...rest }: Props) {
  const title = getTagDisplay(value, useLocale());
  // Stretching is left to the rows; the ruler needs the natural width.
  const style = [styles.chip, stretched && styles.stretched];
  return <Chip title={title} selected={selected} style={style} {...rest} />;
}

const styles = StyleSheet.create({
  chip: { minHeight: touch, minWidth: 64, marginHorizontal: 2, paddingHorizontal: space.s },
  stretched: { flexGrow: 1, flexShrink: 1 },
});
