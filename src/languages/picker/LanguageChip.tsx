/*
 * Draws one language as a radio button with its flag, its own name and, where that differs, its
 * name in the traveller's language. It keeps no state: the parent says whether it is selected and
 * acts on the press. The check mark of a selected chip takes the place of the note's icon.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import type { LanguageEntry } from '@/core/languages/languageCatalog';
import { languageName } from '@/core/languages/languageNames';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { LanguageNote } from './offlineNote';

type Props = {
  entry: LanguageEntry;
  /**
   * Only its icon is drawn here. The text goes to screen readers as a hint, and stays there when
   * the check mark hides the icon.
   */
  note?: LanguageNote;
  selected: boolean;
  onPress: () => void;
};

/** A popular language: two of them stand side by side. */
export function LanguageChip({ entry, note, selected, onPress }: Props) {
  const { colors } = useColors();
  const name = languageName(entry.code);
  // Capitals are ignored because languages differ in whether they capitalise their names:
  // 'français' and 'Français' would otherwise stand one above the other, and be read out twice.
  const isNative = name.toLowerCase() === entry.nativeName.toLowerCase();
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={isNative ? name : `${entry.nativeName}, ${name}`}
      accessibilityHint={note?.text}
      aria-checked={selected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        {
          backgroundColor: selected ? colors.primaryLight : colors.cardBackground,
          borderColor: selected ? colors.primary : colors.border,
        },
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      <Text size="title">{entry.flag}</Text>
      <View style={styles.names}>
        <Text
          weight="medium"
          tinted={selected}
          color={selected ? 'primary' : 'text'}
          numberOfLines={1}
        >
          {entry.nativeName}
        </Text>
        {!isNative && (
          <Text size="small" tinted={selected} color="textSecondary" numberOfLines={1}>
            {name}
          </Text>
        )}
      </View>
      {selected ? (
        <Icon name="check" size={18} color="primary" />
      ) : (
        note?.icon && (
          <Icon name={note.icon} size={14} color={note.isGood ? 'priceLowest' : 'textSecondary'} />
        )
      )}
    </Pressable>
  );
}

/**
 * A basis of 45% lets two chips and the gap share a line, while a third would need 135%. Growing
 * fills the rest, so a last chip left alone spans the whole width. The zero minWidth lets a long
 * name shorten instead of pushing the icon out.
 */
const styles = StyleSheet.create({
  chip: {
    flexGrow: 1,
    flexBasis: '45%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 56,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderWidth: 1,
    borderRadius: radius.l,
  },
  names: { flex: 1, minWidth: 0 },
});
