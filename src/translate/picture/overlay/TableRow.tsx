/*
 * Shows one row of a table with the source above its translation, and a button that reads the row
 * aloud. Whether it is split into cells is decided once, and both the drawing and the spoken text
 * follow that decision. The speaking and silent flags pass through untouched to the button.
 */
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { TranslatedTextBlock } from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { SpeakButton } from './SpeakButton';

type Props = {
  block: TranslatedTextBlock;
  sourceLanguage: string;
  targetLanguage: string;
  isSpeaking: boolean;
  isSilent: boolean;
  /** With the words of the whole row. */
  onSpeak: (text: string) => void;
};

/** So many cells need all the room that there is, or their words break. */
const MANY = 4;

/** A row of a photographed table, cell by cell where each has its translation. */
export function TableRow({ block, sourceLanguage, targetLanguage, onSpeak, ...speech }: Props) {
  const { colors } = useColors();
  const { cells, translatedCells, originalText, translatedText } = block;
  // Cells are paired by their position, so the counts must agree. With two cells and one
  // translation, or with no cells, the whole row is shown as a single cell instead.
  const byCell = !!cells?.length && translatedCells?.length === cells.length;
  const shown = byCell
    ? cells.map((source, i) => ({ source, translated: translatedCells[i] }))
    : [{ source: originalText, translated: translatedText }];
  // With fewer than four cells the first one is treated as a label and grows twice as fast: of
  // three cells it gets two of four shares, half the width. From four on, all grow alike. A
  // translation equal to its source, such as a price, is not written twice.
  return (
    <View style={styles.row}>
      <View style={styles.cells}>
        {shown.map(({ source, translated }, i) => (
          <View
            key={i}
            style={[
              styles.cell,
              i > 0 && { borderColor: colors.border },
              i === 0 && (shown.length < MANY ? styles.label : styles.first),
            ]}
          >
            <LanguageText language={sourceLanguage} size="caption" color="textSecondary">
              {source}
            </LanguageText>
            {translated !== source && (
              <LanguageText language={targetLanguage} size="small" weight="bold">
                {translated}
              </LanguageText>
            )}
          </View>
        ))}
      </View>
      <SpeakButton
        {...speech}
        onPress={() => onSpeak(byCell ? translatedCells.join(', ') : translatedText)}
      />
    </View>
  );
}

/**
 * A basis of 0 shares the width by growth and not by the length of the words. The minimum widths
 * decide when cells wrap: three cells need 88 + 52 + 52 = 192 points to stay on one line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  cells: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s },
  cell: {
    flexGrow: 1,
    flexBasis: 0,
    // Times and prices stay in one piece.
    minWidth: 52,
    gap: 2,
    paddingHorizontal: space.s - 2,
    borderStartWidth: StyleSheet.hairlineWidth,
  },
  first: { paddingStart: 0, borderStartWidth: 0 },
  label: { flexGrow: 2, minWidth: 88, paddingStart: 0, borderStartWidth: 0 },
});
