/*
 * Draws the two languages of a translation as one rounded bar, with a swap button between two
 * pressable halves. The bar measures the window and both names once and hands the result to each
 * half, so they always shrink together. Choosing and swapping are left to the callbacks; nothing
 * is kept here.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { lineTexts } from './lineTexts';

type SideProps = {
  language: string;
  /** What the language is for. */
  label: string;
  onPress: () => void;
};
type Props = {
  /** At the start of the line, and at its end. */
  sides: readonly [SideProps, SideProps];
  onSwap: () => void;
};

/** What has room beside its flag in half of a narrow screen, such as "Português". */
const SHORT_NAME = 9;
const NARROW = 360;
/**
 * A code that the catalogue doesn't know shows what the side is for in place of a name.
 */
const nameOf = ({ language, label }: SideProps) => getLanguageByCode(language)?.nativeName ?? label;

/** Both languages of a translation, and the way to choose or swap them. */
export function LanguageBar({ sides: [first, last], onSwap }: Props) {
  const t = useTexts(lineTexts);
  const { colors } = useColors();
  // Follows the window, so turning the phone or splitting the screen lays the bar out anew.
  const isNarrow = useWindowDimensions().width < NARROW;
  // One long name makes both sides small, or they would stand in different sizes. Nine letters
  // still fit, ten don't; on a window of 359 the names are small however short they are.
  const isTight = isNarrow || [first, last].some((side) => nameOf(side).length > SHORT_NAME);
  return (
    <View
      style={[styles.bar, { backgroundColor: colors.cardBackground, borderColor: colors.border }]}
    >
      <Side {...first} isNarrow={isNarrow} isTight={isTight} />
      <View style={styles.swap}>
        <IconButton
          icon="swap"
          size={20}
          color="primary"
          label={t('translate.swap')}
          onPress={onSwap}
        />
      </View>
      <Side {...last} isNarrow={isNarrow} isTight={isTight} />
    </View>
  );
}

/**
 * Decided for the whole bar, never by one side for itself.
 */
type Room = { isNarrow: boolean; isTight: boolean };

/**
 * A narrow screen also loses the arrow, which leaves its room to the name. A name with a space may
 * take two lines, any other gets one.
 */
function Side({ isNarrow, isTight, ...side }: SideProps & Room) {
  const { language, label, onPress } = side;
  const { colors } = useColors();
  const t = useTexts(commonTexts);
  const entry = getLanguageByCode(language);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={entry ? t('common.labelled', { label, text: entry.nativeName }) : label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.language,
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      {entry ? (
        <Text maxFontSizeMultiplier={1}>{entry.flag}</Text>
      ) : (
        <Icon name="globe" size={20} />
      )}
      {/* Two names share the line: larger ones would be cut off. */}
      <Text
        size={isTight ? 'small' : 'body'}
        weight="medium"
        numberOfLines={nameOf(side).includes(' ') ? 2 : 1}
        maxFontSizeMultiplier={1}
        style={styles.name}
      >
        {nameOf(side)}
      </Text>
      {!isNarrow && <Icon name="chevron-down" size={16} color="textSecondary" />}
    </Pressable>
  );
}

/**
 * Equal flex gives each language the same width whatever its name, and the name may shrink within
 * it. The negative margins let the swap button overlap both halves, so it has to lie above them.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: radius.round,
    overflow: 'hidden',
  },
  language: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minHeight: 48,
    paddingHorizontal: 6,
  },
  name: { flexShrink: 1, minWidth: 0 },
  // Its arrows point from one language to the other.
  swap: { transform: [{ rotate: '90deg' }], marginHorizontal: -space.s, zIndex: 1 },
});
