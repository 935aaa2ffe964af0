/*
 * Draws the dashed button that ends the rows of tags. The caller decides what it shows: `hidden`
 * sets the number in the title and `icons` the pictures after it, and nothing here checks that
 * they fit. Other code relies on its size: TagRuler measures it without pictures, and arrangeTags
 * adds ICON_WIDTH for each picture, so a change to the styles must keep that sum true.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { ICON_WIDTH } from './arrangeTags';
import { getTagIcon } from './focusTags';
import { focusTagTexts } from './focusTagTexts';

type Props = {
  /** How many chosen tags are out of sight. */
  hidden: number;
  /** Those among them whose pictures fit. */
  icons?: readonly string[];
  disabled?: boolean;
  /**
   * Left out by TagRuler, which renders the button only to measure it.
   */
  onPress?: () => void;
  testID?: string;
};

export function MoreTagsButton({ hidden, icons = [], disabled, onPress, testID }: Props) {
  const t = useTexts(focusTagTexts);
  const { colors } = useColors();
  // 0 gives the plain title. The number also counts the tags whose pictures follow it.
  const title = hidden ? t('focus_tags.more_chosen', { number: hidden }) : t('focus_tags.more');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        { borderColor: colors.primary },
        pressed && { backgroundColor: colors.primaryLight },
        disabled && styles.disabled,
      ]}
    >
      <Icon name="add" size={18} color="primary" />
      <Text size="small" weight="medium" color="primary" style={styles.title}>
        {title}
      </Text>
      {icons.map((value) => (
        <View key={value} style={[styles.icon, { backgroundColor: colors.primaryLight }]}>
          <Text size="caption" maxFontSizeMultiplier={1}>
            {getTagIcon(value)}
          </Text>
        </View>
      ))}
    </Pressable>
  );
}

/**
 * A picture is ICON_WIDTH - GAP = 24 wide with a gap of 2 before it, so it adds exactly the 26
 * that arrangeTags reckons with; three of them take 78.
 */
const GAP = 2;
const styles = StyleSheet.create({
  button: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: GAP,
    minHeight: touch,
    marginHorizontal: 2,
    paddingHorizontal: space.s,
    borderRadius: radius.round,
    borderWidth: 1,
    borderStyle: 'dashed',
  },
  title: { flexShrink: 1 },
  icon: {
    width: ICON_WIDTH - GAP,
    height: ICON_WIDTH - GAP,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disabled: { opacity: 0.45 },
});
