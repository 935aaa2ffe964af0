/*
 * Draws a rounded bar with a language button for each side and a swap button between them. It
 * holds no state: the languages are read from the state prop, and presses go out through onChoose
 * with the side, or through onSwap. One inner function draws both language buttons, so they differ
 * only in side, language and label.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { liveTexts } from './liveTexts';
import { languageOf } from './sides';

type Props = {
  state: LiveTranslationState;
  onChoose: (side: Speaker) => void;
  onSwap: () => void;
};

/** Both languages, each on its speaker's side. */
export function LanguageBar({ state, onChoose, onSwap }: Props) {
  const t = useTexts(liveTexts);
  const { colors } = useColors();
  // Called as a plain function, not rendered as a component. A component defined inside a render
  // would be a new type each time, and React would mount both buttons afresh.
  const button = (side: Speaker) => {
    // An unknown code gives no entry. The button then shows a globe and the label in place of the
    // flag and the native name, and can still be pressed to choose a language.
    const entry = getLanguageByCode(languageOf(side, state));
    const label = t(`live_translate.${side === 'user' ? 'your' : 'their'}_language`);
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label}: ${entry?.nativeName ?? ''}`}
        onPress={() => onChoose(side)}
        style={({ pressed }) => [
          styles.language,
          pressed && { backgroundColor: colors.backgroundTertiary },
        ]}
      >
        {entry ? <Text>{entry.flag}</Text> : <Icon name="globe" size={20} />}
        <Text weight="medium" numberOfLines={1} style={styles.name}>
          {entry?.nativeName ?? label}
        </Text>
        <Icon name="chevron-down" size={16} color="textSecondary" />
      </Pressable>
    );
  };
  return (
    <View
      style={[styles.bar, { backgroundColor: colors.cardBackground, borderColor: colors.border }]}
    >
      {button('other')}
      <View style={styles.swap}>
        <IconButton
          icon="swap"
          size={20}
          color="primary"
          label={t('live_translate.swap')}
          onPress={onSwap}
        />
      </View>
      {button('user')}
    </View>
  );
}

/**
 * The hidden overflow clips a button's pressed background to the round ends of the bar. Both
 * language buttons have flex 1, so swap stays in the middle however long a name is.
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
    gap: space.s,
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  name: { flexShrink: 1 },
  // Its arrows point from one language to the other.
  swap: { transform: [{ rotate: '90deg' }] },
});
