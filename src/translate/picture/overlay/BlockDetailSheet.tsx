/*
 * Shows one text of a photo in a bottom sheet, with its translation, what is known of the dish,
 * and buttons to listen, copy or take the photo again. Whether it is open is up to the caller: the
 * index picks the block from the result, and without a block the sheet is closed. Listening and
 * retaking are handed up through callbacks, and only the state of the copy button is kept here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { clipboard } from '@/platform/sharing/clipboard';
import type {
  PictureTranslationResult,
  TranslatedTextBlock,
} from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';
import { listed } from '@/translate/lines/listed';

import { AllergenNote } from './AllergenNote';
import { allergenFacts } from './allergens';
import { overlayTexts } from './overlayTexts';

/**
 * Both indexes here count in result.textBlocks, as the index of the sheet does, since they are
 * compared with each other.
 */
export type ReadingProps = {
  /** The text that is being read aloud. */
  speakingIndex: number | null;
  /**
   * The same button calls it with the same arguments whether it says "listen" or "stop", so the
   * receiver has to know from speakingIndex which of the two is meant.
   */
  onListen: (index: number, source: string, translated: string) => void;
  /** Takes a new photo. */
  onRetake: () => void;
};

type Props = ReadingProps & {
  result: PictureTranslationResult;
  /** Of the text it is about: it is open as long as there is one. */
  index: number | null;
  onClose: () => void;
};

/** A text of the photo in full, with what can be done with it. */
export function BlockDetailSheet({ result, index, onClose, onRetake, ...reading }: Props) {
  const t = useTexts(overlayTexts);
  const afterSheet = useAfterSheet();
  // An index past the end of the list gives undefined as well, which closes the sheet just as null
  // does.
  const block = index === null ? undefined : result.textBlocks[index];
  return (
    <BottomSheet visible={!!block} onClose={onClose} title={t('picture_translate.translation')}>
      {block && (
        <Details
          block={block}
          sourceLanguage={result.sourceLanguage}
          targetLanguage={result.targetLanguage}
          isSpeaking={reading.speakingIndex === index}
          onListen={() => reading.onListen(index!, block.originalText, block.translatedText)}
          onRetake={() => {
            // The sheet is told to close first, and the retake is handed to useAfterSheet instead
            // of being called here. That hook belongs to the outer component because Details is
            // gone as soon as there is no block.
            onClose();
            afterSheet(onRetake);
          }}
        />
      )}
    </BottomSheet>
  );
}

type DetailsProps = {
  block: TranslatedTextBlock;
  sourceLanguage: string;
  targetLanguage: string;
  isSpeaking: boolean;
  /**
   * Already bound to the index and the texts of the block, so Details does not need to know its
   * place in the result.
   */
  onListen: () => void;
  onRetake: () => void;
};

function Details({ block, sourceLanguage, targetLanguage, ...actions }: DetailsProps) {
  const t = useTexts(overlayTexts);
  // Keeps the text that was copied, not a yes or no. If "Bread" was copied and the block changes
  // to "Milk", the two differ and the button offers to copy again, without any reset.
  const [copied, setCopied] = useState('');
  // An uncertain text gets both the warning and the button for a new photo further down.
  const { originalText, translatedText, uncertain } = block;
  const isCopied = copied === translatedText;
  const copy = async () => {
    // A write that throws counts like one that reports false: the check mark appears only once the
    // text has been written.
    if (await clipboard.write(translatedText).catch(() => false)) setCopied(translatedText);
  };
  // "auto" stands for no particular language, so the label for the original is shown instead of a
  // name. A code that the catalogue does not know is shown as it is.
  const nameOf = (code: string) =>
    code === 'auto'
      ? t('picture_translate.compare_original')
      : (getLanguageByCode(code)?.nativeName ?? code);
  return (
    <View style={styles.details}>
      <View style={styles.text}>
        <Text size="caption" weight="bold" color="textSecondary">
          {nameOf(sourceLanguage)}
        </Text>
        <LanguageText language={sourceLanguage} selectable>
          {originalText}
        </LanguageText>
      </View>
      <View style={styles.text}>
        <Text size="caption" weight="bold" color="primary">
          {nameOf(targetLanguage)}
        </Text>
        <LanguageText language={targetLanguage} size="title" weight="bold" selectable>
          {translatedText}
        </LanguageText>
        {!!block.description && (
          <LanguageText language={targetLanguage} color="textSecondary">
            {block.description}
          </LanguageText>
        )}
        {!!block.ingredients?.length && (
          <LanguageText language={targetLanguage} color="textSecondary">
            {listed(block.ingredients, targetLanguage)}
          </LanguageText>
        )}
      </View>
      {allergenFacts(block) && (
        <View style={styles.text}>
          <AllergenNote block={block} language={targetLanguage} />
          <Text size="small" color="textSecondary">
            {t('picture_translate.allergens_ask')}
          </Text>
        </View>
      )}
      {uncertain && (
        <Banner
          kind="warning"
          title={t('picture_translate.hard_to_read')}
          text={t('picture_translate.hard_to_read_body')}
        />
      )}
      <View style={styles.actions}>
        <View style={styles.action}>
          <Button
            wide
            icon={actions.isSpeaking ? 'stop' : 'speaker'}
            title={t(`picture_translate.${actions.isSpeaking ? 'stop' : 'listen'}`)}
            onPress={actions.onListen}
          />
        </View>
        <View style={styles.action}>
          <Button
            wide
            kind="secondary"
            icon={isCopied ? 'check' : 'copy'}
            title={t(`picture_translate.${isCopied ? 'copied' : 'copy'}`)}
            onPress={copy}
          />
        </View>
      </View>
      {uncertain && (
        <Button
          wide
          kind="secondary"
          icon="camera"
          title={t('picture_translate.retake_photo')}
          onPress={actions.onRetake}
        />
      )}
    </View>
  );
}

/**
 * Each action takes an equal share of the row, so the buttons stay the same width when "copy"
 * turns into "copied".
 */
const styles = StyleSheet.create({
  details: { gap: space.l },
  text: { gap: space.xs },
  actions: { flexDirection: 'row', gap: space.m },
  action: { flex: 1 },
});
