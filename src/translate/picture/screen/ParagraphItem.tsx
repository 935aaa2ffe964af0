/*
 * Draws a block as running text: the original in a quieter colour, a hairline, then the
 * translation with its speak button. Both texts can be selected, and each is given its own
 * language. Whether it is being spoken is told from outside, and a press only calls onSpeak.
 */
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { SpeakButton } from '../overlay/SpeakButton';

type Props = {
  block: TranslatedTextBlock;
  sourceLanguage: string;
  targetLanguage: string;
  /**
   * This and isSilent are gathered in look and spread onto SpeakButton, so another prop added to
   * this type would reach the button as well unless it is taken out first.
   */
  isSpeaking: boolean;
  isSilent: boolean;
  onSpeak: () => void;
};

/** Some sentences of the photo, with their translation below. */
export function ParagraphItem({ block, sourceLanguage, targetLanguage, onSpeak, ...look }: Props) {
  const { colors } = useColors();
  return (
    <View style={styles.item}>
      <LanguageText selectable language={sourceLanguage} color="textSecondary">
        {block.originalText}
      </LanguageText>
      <View style={[styles.divider, { backgroundColor: colors.separator }]} />
      <View style={styles.translation}>
        <LanguageText selectable language={targetLanguage} weight="medium" style={styles.text}>
          {block.translatedText}
        </LanguageText>
        <SpeakButton {...look} onPress={onSpeak} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  item: { gap: space.s },
  divider: { height: StyleSheet.hairlineWidth },
  translation: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  text: { flex: 1 },
});
