/*
 * Shows a photo's translation while it is still being written: a spinner with a count, then the
 * finished lines, then the one in progress. It keeps no lines itself but draws what the state
 * holds at the moment. TextSide puts it on the screen during the translating step and swaps it for
 * the result once processing ends.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { lineTexts } from '@/translate/lines/lineTexts';

import type { PictureTranslationState } from '../pictureState.types';
import type { PictureLanguages } from './usePictureLanguages';
import { TranslatedLine } from './TranslatedLine';

type Props = { state: PictureTranslationState; languages: PictureLanguages };

/** The lines of a photo as they are translated, one after another. */
export function StreamedLines({ state, languages }: Props) {
  const t = useTexts(lineTexts);
  const { colors } = useColors();
  const { translationProgress: progress, streamingBlocks = [], streamingText } = state;
  const between = { sourceLanguage: languages.source, targetLanguage: languages.target };
  // With 3 of 8 done this is " (3/8)", leading blank included, as it is glued to the label.
  // Without progress nothing is added.
  const count = progress ? ` (${progress.completed}/${progress.total})` : '';
  // An empty string counts as writing too: its row stands there with "…" until the first words
  // arrive. A plain truthiness test would hide the row at that moment.
  const isWriting = streamingText !== undefined;
  return (
    <View style={styles.area}>
      <View style={styles.head}>
        <ActivityIndicator color={colors.primary} />
        <Text color="textSecondary">{t('translate.translating') + count}</Text>
      </View>
      {(streamingBlocks.length > 0 || isWriting) && (
        <RowGroup>
          {streamingBlocks.map(({ originalText, translatedText }, i) => (
            <View key={i} style={styles.row}>
              <TranslatedLine source={originalText} translated={translatedText} {...between} />
            </View>
          ))}
          {isWriting && (
            <View style={styles.row}>
              <TranslatedLine grows source="…" translated={streamingText || '…'} {...between} />
            </View>
          )}
        </RowGroup>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  row: { padding: space.m },
});
