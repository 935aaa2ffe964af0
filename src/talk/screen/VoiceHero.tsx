import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { VoiceMicOffNote } from '../composer/VoiceMicOffNote';
import { ExampleChips } from '../welcome/ExampleChips';
import { useExampleGroups } from '../welcome/exampleRequests';
import { FirstRunHero } from '../welcome/FirstRunHero';
import { screenTexts } from './screenTexts';
import type { ShownConversation } from './useConversation';

/** What can be said, and what keeps the app from doing all of it now. */
export function VoiceHero({ talk }: { talk: ShownConversation }) {
  const t = useTexts(screenTexts);
  const groups = useExampleGroups();
  const { audio, history, conversation } = talk;
  const isFirst = history.loaded && !history.entries.length;
  const examples = { disabled: audio.isActive };
  return (
    <View style={styles.hero}>
      <OfflineBanner {...audio} />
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

/** The last request was answered by the phone itself. */
function OfflineBanner({
  routingMode: mode,
  offlineReason,
}: Pick<ShownConversation['audio'], 'routingMode' | 'offlineReason'>) {
  const t = useTexts(screenTexts);
  if (mode === 'online') return null;
  const reach = offlineReason === 'weak_signal' ? 'weak' : 'offline';
  const answers = mode === 'offline_ai' ? 'ai' : 'keyword';
  return (
    <Banner
      kind={mode === 'offline_ai' ? 'warning' : 'error'}
      icon={mode === 'offline_ai' ? 'cloud-download' : 'offline'}
      text={t(`audio.${reach}_${answers}_mode`)}
      testID="voice-offline-banner"
    />
  );
}

const styles = StyleSheet.create({
  hero: { gap: space.l },
  words: { gap: space.xs },
});
