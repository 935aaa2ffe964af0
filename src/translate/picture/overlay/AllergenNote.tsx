/*
 * Draws up to two lines under a dish: a highlighted one with the allergens it contains, and a
 * plain one with a caution. allergenFacts decides on both, and without facts nothing is drawn. The
 * names and the sentence around them follow the language of the translation, while the caution
 * comes from the texts of the app.
 */
import { StyleSheet, View } from 'react-native';

import { spokenLocale } from '@/core/texts/locales';
import { textsIn, useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';
import { languageRowStyle } from '@/translate/lines/languageDirection';
import { LanguageText } from '@/translate/lines/LanguageText';
import { listed } from '@/translate/lines/listed';

import { allergenFacts } from './allergens';
import { overlayTexts } from './overlayTexts';

type Props = {
  block: TranslatedTextBlock;
  /** Of the translation, as the names of the allergens are. */
  language: string;
};

/** What a dish contains that people may be allergic to, or that nobody has looked. */
export function AllergenNote({ block, language }: Props) {
  const { colors } = useColors();
  const locale = useLocale();
  const t = useTexts(overlayTexts);
  const facts = allergenFacts(block);
  // Has to stay below the hooks, which React needs to be called in the same order on each render,
  // also when there is nothing to show.
  if (!facts) return null;
  // The sentence, its list of names and the direction of the row all use this one locale, so they
  // cannot differ when the language has none of its own and the app's is taken.
  const spoken = spokenLocale(language) ?? locale;
  // The two are independent: the list may be empty while there is a caution, so each line has its
  // own condition.
  const { contains, caution } = facts;
  return (
    <View style={styles.note}>
      {contains.length > 0 && (
        <View
          style={[
            styles.line,
            styles.badge,
            languageRowStyle(spoken),
            { backgroundColor: colors.warningBackground },
          ]}
        >
          <Icon name="warning" size={16} color="warningText" />
          <LanguageText
            language={spoken}
            size="small"
            weight="bold"
            color="warningText"
            style={styles.words}
          >
            {textsIn(spoken, overlayTexts)('picture_translate.contains', {
              names: listed(contains, spoken),
            })}
          </LanguageText>
        </View>
      )}
      {caution && (
        <View style={styles.line}>
          <Icon name="help" size={16} color="textSecondary" />
          <Text size="small" color="textSecondary" style={styles.words}>
            {t(`picture_translate.${caution}`)}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The words may shrink, so that a long list wraps beside its icon instead of running out of the
 * row.
 */
const styles = StyleSheet.create({
  note: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s - 2 },
  badge: {
    alignSelf: 'flex-start',
    paddingVertical: space.xs,
    paddingHorizontal: space.s,
    borderRadius: radius.s,
  },
  words: { flexShrink: 1 },
});
