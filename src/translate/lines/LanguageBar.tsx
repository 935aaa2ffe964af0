import { Pressable, StyleSheet, View } from 'react-native';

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

/** Both languages of a translation, and the way to choose or swap them. */
export function LanguageBar({ sides: [first, last], onSwap }: Props) {
  const t = useTexts(lineTexts);
  const { colors } = useColors();
  return (
    <View
      style={[styles.bar, { backgroundColor: colors.cardBackground, borderColor: colors.border }]}
    >
      <Side {...first} />
      <View style={styles.swap}>
        <IconButton
          icon="swap"
          size={20}
          color="primary"
          label={t('translate.swap')}
          onPress={onSwap}
        />
      </View>
      <Side {...last} />
    </View>
  );
}

function Side({ language, label, onPress }: SideProps) {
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
      <Text weight="medium" numberOfLines={1} maxFontSizeMultiplier={1} style={styles.name}>
        {entry?.nativeName ?? label}
      </Text>
      <Icon name="chevron-down" size={16} color="textSecondary" />
    </Pressable>
  );
}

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
