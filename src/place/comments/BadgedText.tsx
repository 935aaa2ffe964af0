/*
 * Shows a text with its bracketed parts as badges and the rest as plain words that can be
 * selected. `badgeSegments` does the splitting, and each label is traced back to its key to be
 * translated.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { badgeKeyForLabel, badgeSegments, badgeText } from './badges';
import { recommendationTexts } from './recommendationTexts';

/** A traveller's words. Their badges are in the language of whoever reads them. */
export function BadgedText({ text }: { text: string }) {
  const t = useTexts(recommendationTexts);
  // Brackets may also hold something that is no known badge; that is shown as it was written.
  const labelOf = (label: string) => {
    const key = badgeKeyForLabel(label);
    return key ? t(badgeText(key)) : label;
  };
  // The index will do as a key, since the parts come from the text anew on each render and hold no
  // state.
  return (
    <View style={styles.text}>
      {badgeSegments(text).map((part, i) =>
        part.inBrackets ? (
          <Badge key={i} kind="warning" text={labelOf(part.text)} />
        ) : (
          <Text key={i} size="small" selectable style={styles.words}>
            {part.text}
          </Text>
        ),
      )}
    </View>
  );
}

/**
 * Without `flexShrink` a long passage would run out of the row instead of breaking into lines.
 */
const styles = StyleSheet.create({
  text: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  words: { flexShrink: 1 },
});
