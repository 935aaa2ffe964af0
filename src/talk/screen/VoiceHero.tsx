/*
 * Greets the traveller above the conversation and offers examples to press. What it shows depends
 * on the network, the microphone permission and the history: a first visit gets its own hero,
 * later ones a title with chips. Pressed examples run through the conversation like any other
 * request.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { lateView } from '@/core/ui/lateView';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { VoiceMicOffNote } from '../composer/VoiceMicOffNote';
import { ExampleChips } from '../welcome/ExampleChips';
import { useExampleGroups } from '../welcome/exampleRequests';
import { FirstRunHero } from '../welcome/FirstRunHero';
import { OfflineNotice } from './OfflineNotice';
import { screenTexts } from './screenTexts';
import type { ShownConversation } from './useConversation';

/** Whether there is an assistant on the phone is known later than that nobody is reached. */
const OfflineBanner = lateView<ComponentProps<typeof OfflineNotice>>(
  () => import('./OfflineBanner').then((file) => file.OfflineBanner),
  OfflineNotice,
);

/** What can be said, and what keeps the app from doing all of it now. */
export function VoiceHero({ talk }: { talk: ShownConversation }) {
  const t = useTexts(screenTexts);
  const groups = useExampleGroups();
  // Not online but with a network counts as weak, without any network as offline; the notice words
  // the two differently.
  const { online, hasNetwork } = useNetworkState();
  const { audio, history, conversation } = talk;
  // An empty history means a first visit only once it has been loaded. Until then the title stands
  // without examples, so that a returning traveller doesn't see the first-run hero flash by.
  const isFirst = history.loaded && !history.entries.length;
  // Examples can't be pressed while a turn is active, in either of the two shapes.
  const examples = { disabled: audio.isActive };
  return (
    <View style={styles.hero}>
      {!online && <OfflineBanner reach={hasNetwork ? 'weak' : 'offline'} />}
      {!isFirst && (
        <View style={styles.words}>
          <Text heading size="large" weight="bold" maxFontSizeMultiplier={1.6}>
            {t('audio.hero_title')}
          </Text>
          <Text color="textSecondary" maxFontSizeMultiplier={1.6}>
            {t('audio.hero_subtitle')}
          </Text>
        </View>
      )}
      {!audio.hasPermission && <VoiceMicOffNote />}
      {isFirst ? (
        <FirstRunHero exampleGroups={groups} onRunCommand={conversation.runExample} {...examples} />
      ) : (
        history.loaded && (
          <ExampleChips groups={groups} onSelect={conversation.runExample} {...examples} />
        )
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { gap: space.l },
  words: { gap: space.xs },
});
