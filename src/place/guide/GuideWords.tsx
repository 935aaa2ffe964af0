/*
 * Shows the sentences of a guide as one run of selectable text and colours the one being heard. It
 * keeps no state of its own: whatever changes in the store arrives through the guide prop.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { guideState } from './guideState';
import { guideTexts } from './guideTexts';

/** What a guide says, with the sentence that is heard now. */
export function GuideWords({ guide }: { guide: ReturnType<typeof guideState.getState> }) {
  const t = useTexts(guideTexts);
  // The index in heard counts only while the guide speaks, so a stopped one has no coloured
  // sentence. The writing notice gives way to the first sentence, even if isWriting is still true.
  const { sentences, heard, isSpeaking, isWriting, readsInstead } = guide;
  return (
    <View style={styles.words}>
      {readsInstead && <Banner text={t('audio_guide.reads_instead')} />}
      <Text selectable>
        {sentences.map((sentence, i) => (
          <Text key={i} color={isSpeaking && i === heard ? 'primary' : 'text'}>
            {`${sentence} `}
          </Text>
        ))}
      </Text>
      {isWriting && !sentences.length && (
        <Text color="textSecondary" aria-live="polite">
          {t('audio_guide.writing')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ words: { gap: space.m } });
