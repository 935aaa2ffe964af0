/*
 * Shows how a conversation begins: a heading, then a hint or a banner for each side, then a way to
 * turn the sound on while it is muted. isCutOff, asked about a side's entry in voices, settles
 * whether that side gets the banner; otherwise Hint words an invitation in the side's own texts.
 * The component keeps no state of its own, and the sound button calls the service directly.
 */
import { StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { liveTranslationService } from '../liveTranslationService';
import { Bubble, BubblePanel } from './Bubble';
import { liveTexts } from './liveTexts';
import { languageOf, SIDES, useSideTexts } from './sides';
import type { VoiceOfflineSides } from './useVoiceOfflineSides';
import { VoiceOfflineBanner } from './VoiceOfflineBanner';
import { isCutOff } from './voiceOfflineSide';

type HintProps = { side: Speaker; state: LiveTranslationState; wide: boolean };
type Props = Omit<HintProps, 'side'> & {
  voices: VoiceOfflineSides;
  onType: (side: Speaker) => void;
};

/** Tells both of them how it begins, each in their own language. */
export function EmptyConversation(props: Props) {
  // The props object is kept whole as well, since VoiceOfflineBanner gets all of it by spreading,
  // onType included. A prop added to this component therefore reaches the banner too.
  const { state, voices, wide } = props;
  const t = useTexts(liveTexts);
  return (
    <View style={styles.area}>
      <View style={styles.head}>
        <Icon name="message" size={32} color="primary" strokeWidth={1.75} />
        <Text heading size="title" weight="bold" align="center">
          {t('live_translate.start_conversation')}
        </Text>
      </View>
      {SIDES.map((side) =>
        isCutOff(voices[side]) ? (
          <VoiceOfflineBanner key={side} side={side} {...props} />
        ) : (
          <Hint
            key={side}
            side={side}
            state={state}
            wide={wide}
            needsVoice={voices[side].needsDownload}
          />
        ),
      )}
      {state.ttsMuted && (
        <View style={styles.sound}>
          <Text size="small" color="textSecondary" align="center">
            {t('live_translate.sound_off')}
          </Text>
          <Button
            small
            kind="secondary"
            icon="speaker"
            title={t('live_translate.read_aloud')}
            onPress={liveTranslationService.toggleTtsMuted}
          />
        </View>
      )}
    </View>
  );
}

/**
 * Asks for the voice first while needsVoice is true, and otherwise invites the side to speak. The
 * panel gets two languages: tag is the one the side speaks, language the one the text is written
 * in.
 */
function Hint({ side, state, wide, needsVoice }: HintProps & { needsVoice: boolean }) {
  const language = languageOf(side, state);
  const { t, locale } = useSideTexts(side, language);
  // A code that the catalogue doesn't know is used as its own name, so the sentence still names
  // something.
  const name = getLanguageByCode(language)?.nativeName ?? language;
  return (
    <Bubble side={side} wide={wide}>
      <BubblePanel
        side={side}
        tag={language}
        language={locale}
        text={t(needsVoice ? 'live_translate.voice_first' : 'live_translate.speak_here', {
          language: name,
        })}
      />
    </Bubble>
  );
}

/**
 * flexGrow fills the spare height and centres the content, yet lets the area grow taller when the
 * hints are long.
 */
const styles = StyleSheet.create({
  area: { flexGrow: 1, justifyContent: 'center', gap: space.m },
  head: { alignItems: 'center', gap: space.s, marginBottom: space.s },
  sound: { alignItems: 'center', gap: space.s, marginTop: space.m },
});
