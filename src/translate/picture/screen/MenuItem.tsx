/*
 * Draws one block of a result: the original with its translation and a speak button, then the
 * description, the ingredients and the allergen note as far as there are any. The label of the
 * ingredients is asked for in the target language, like the words it stands before, while the
 * waiting line comes from the screen's own texts. Nothing is kept here, so a block that comes back
 * with more details simply draws more.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';
import { listed } from '@/translate/lines/listed';

import { AllergenNote } from '../overlay/AllergenNote';
import { SpeakButton } from '../overlay/SpeakButton';
import { resultTexts } from './resultTexts';
import { TranslatedLine } from './TranslatedLine';
import { useLabels } from './useLabels';

type Props = {
  block: TranslatedTextBlock;
  sourceLanguage: string;
  targetLanguage: string;
  isSpeaking: boolean;
  isSilent: boolean;
  /** What the dishes are made of is still being looked up. */
  detailsPending?: boolean;
  onSpeak: () => void;
};

/** A line of the photo. Of a dish also what it is made of, and what some can't eat. */
export function MenuItem({ block, sourceLanguage, targetLanguage, detailsPending, ...row }: Props) {
  const t = useTexts(resultTexts);
  const label = useLabels(targetLanguage);
  // Missing lists count as empty, so their lengths can be read below without a check.
  const { description, ingredients = [], allergens = [], allergenCheck } = block;
  const hasDetails = !!description || ingredients.length > 0 || allergens.length > 0;
  // All three must hold. A dish that has its description but no ingredients yet shows its allergen
  // note at once, even while others are pending. When detailsPending turns false, a dish still
  // unchecked goes from the waiting line to its note.
  const waits = !!detailsPending && !hasDetails && allergenCheck === 'unchecked';
  return (
    <View style={styles.item}>
      <TranslatedLine
        source={block.originalText}
        translated={block.translatedText}
        sourceLanguage={sourceLanguage}
        targetLanguage={targetLanguage}
      >
        <SpeakButton isSpeaking={row.isSpeaking} isSilent={row.isSilent} onPress={row.onSpeak} />
      </TranslatedLine>
      {!!description && (
        <LanguageText
          language={targetLanguage}
          size="small"
          color="textSecondary"
          style={styles.italic}
        >
          {description}
        </LanguageText>
      )}
      {ingredients.length > 0 && (
        <LanguageText language={targetLanguage} size="small">
          {label('common.labelled', {
            label: label('picture_translate.ingredients'),
            text: listed(ingredients, targetLanguage),
          })}
        </LanguageText>
      )}
      {waits ? (
        <Text size="small" color="textSecondary" style={styles.italic}>
          {t('picture_translate.adding_details')}
        </Text>
      ) : (
        <AllergenNote block={block} language={targetLanguage} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  item: { gap: space.xs },
  italic: { fontStyle: 'italic' },
});
