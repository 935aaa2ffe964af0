/*
 * Lays out a photo's result as one list of rows, with banners above it and a tipping card and a
 * clear button below. ResultText handles the result as a whole, while Unit draws a single block as
 * a table row, a menu item or a paragraph. A tap on a speaker goes to screen.speakRow with the
 * row's index, and that index comes back as screen.speakingIndex, which marks the row being read.
 */
import { StyleSheet, View } from 'react-native';

import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type {
  PictureTranslationResult,
  TranslatedTextBlock,
} from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { resolveResultLayout } from '../layout/photoLayout';
import { allergenFacts } from '../overlay/allergens';
import { overlayTexts } from '../overlay/overlayTexts';
import { SpeakButton } from '../overlay/SpeakButton';
import { TableRow } from '../overlay/TableRow';
import { UnsureTag } from '../overlay/UnsureTag';
import { MenuItem } from './MenuItem';
import { ParagraphItem } from './ParagraphItem';
import { resultTexts } from './resultTexts';
import { TippingCard } from './TippingCard';
import { TranslatedLine } from './TranslatedLine';
import type { PictureScreen } from './usePictureScreen';

type Props = { result: PictureTranslationResult; screen: PictureScreen };

/** All that a photo says, laid out as what it is. */
export function ResultText({ result, screen }: Props) {
  const t = useTexts(resultTexts, overlayTexts, assistantSheetTexts, commonTexts);
  // A missing unclearBlocks counts as an empty list, but textBlocks must be an array, since it is
  // searched and mapped without a check.
  const { textBlocks, unclearBlocks = [], contentType, tippingInfo } = result;
  const { sourceLanguage, targetLanguage } = result;
  // A result without a contentType brings up the warning with its retry button. Retry hands the
  // unchanged languages to screen.choose, which saves them again and asks for a new translation of
  // the photo.
  const isOnlyRead = !contentType;
  // With no textBlocks, the whole detectedText and translatedText share one row, spoken as row 0.
  // That index can't clash with a block's, as no block is drawn then. Unclear texts follow in
  // either case and have no speaker button.
  return (
    <View style={styles.area}>
      {isOnlyRead && (
        <Banner kind="warning" text={t('assistant.not_started')}>
          <Button
            small
            kind="secondary"
            title={t('common.retry')}
            onPress={() => screen.choose(screen.languages)}
          />
        </Banner>
      )}
      {textBlocks.some(allergenFacts) && (
        <Banner kind="warning" text={t('picture_translate.allergens_ask')} />
      )}
      <RowGroup>
        {textBlocks.map((block, i) => (
          <View key={i} style={styles.row}>
            <Unit block={block} index={i} result={result} screen={screen} />
            {block.uncertain && <UnsureTag />}
          </View>
        ))}
        {textBlocks.length === 0 && (
          <View style={styles.row}>
            <TranslatedLine
              source={result.detectedText}
              translated={result.translatedText}
              sourceLanguage={sourceLanguage}
              targetLanguage={targetLanguage}
            >
              <SpeakButton
                isSpeaking={screen.speakingIndex === 0}
                isSilent={screen.isSilent}
                onPress={() => screen.speakRow(0, result.detectedText, result.translatedText)}
              />
            </TranslatedLine>
          </View>
        )}
        {unclearBlocks.map(({ originalText }, i) => (
          <View key={`unclear ${i}`} style={styles.row}>
            <LanguageText language={sourceLanguage} color="textSecondary">
              {originalText}
            </LanguageText>
            <Text size="small" style={styles.unclear}>
              {t('picture_translate.too_unclear')}
            </Text>
          </View>
        ))}
      </RowGroup>
      {contentType === 'menu' && tippingInfo && (
        <TippingCard info={tippingInfo} language={targetLanguage} />
      )}
      <Button
        wide
        kind="secondary"
        icon="refresh"
        title={t('picture_translate.clear_another')}
        onPress={screen.clear}
      />
    </View>
  );
}

type UnitProps = Props & { block: TranslatedTextBlock; index: number };

function Unit({ block, index, result, screen }: UnitProps) {
  // Taken from the whole result and not from the block, so that the rows of a photo share one
  // layout.
  const layout = resolveResultLayout(result);
  // TableRow passes in the text to be read, while the other two layouts read the block's
  // translatedText. The speaker goes by the index alone, so asking for another text of a row that
  // is being read stops the voice.
  const speak = (text: string) => screen.speakRow(index, block.originalText, text);
  const unit = {
    block,
    sourceLanguage: result.sourceLanguage,
    targetLanguage: result.targetLanguage,
    isSpeaking: screen.speakingIndex === index,
    isSilent: screen.isSilent,
  };
  if (layout === 'table') return <TableRow {...unit} onSpeak={speak} />;
  const onSpeak = () => speak(block.translatedText);
  // Menu items alone are told that details are pending. A layout that is neither table nor rows
  // ends up as a paragraph.
  if (layout === 'rows')
    return (
      <MenuItem {...unit} detailsPending={screen.state.menuDetailsPending} onSpeak={onSpeak} />
    );
  return <ParagraphItem {...unit} onSpeak={onSpeak} />;
}

const styles = StyleSheet.create({
  area: { gap: space.l },
  row: { gap: space.s, padding: space.m },
  unclear: { fontStyle: 'italic' },
});
