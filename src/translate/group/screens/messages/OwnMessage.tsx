import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { dictationTexts } from '@/dictation/dictationTexts';
import { useIsMicrophoneOn } from '@/hearing/turns/microphoneOn';
import { LanguageText } from '@/translate/lines/LanguageText';

import type { GroupTranslationState, OutgoingGroupMessage } from '../../groupState.types';
import { ChatBubble } from './ChatBubble';
import { messageTexts } from './messageTexts';

type Props = {
  text: string;
  language: string;
  /** The others don't have it yet. */
  waits?: OutgoingGroupMessage['state'];
};

export const OwnMessage = memo(function OwnMessage({ text, language, waits }: Props) {
  const t = useTexts(messageTexts);
  return (
    <ChatBubble kind="own" faint={!!waits}>
      <LanguageText color="buttonText" language={language}>
        {text}
      </LanguageText>
      {waits && (
        <Text size="caption" color="buttonText" style={styles.note}>
          {t(`group_translate.outgoing_${waits}`)}
        </Text>
      )}
    </ChatBubble>
  );
});

type HeardProps = Pick<GroupTranslationState, 'partialText' | 'myLanguage' | 'autoListening'>;

/** The words so far, while this phone listens. */
export function HeardText({ partialText, myLanguage, autoListening }: HeardProps) {
  const t = useTexts(messageTexts, dictationTexts);
  const listening = autoListening ? 'group_translate.hands_free_active' : 'audio.listening';
  const isOn = useIsMicrophoneOn();
  return (
    <ChatBubble kind="passing">
      {partialText ? (
        <LanguageText language={myLanguage} style={styles.note}>
          {partialText}
        </LanguageText>
      ) : (
        <Text color="textSecondary" style={styles.note}>
          {t(isOn ? listening : 'audio.wait_to_speak')}
        </Text>
      )}
    </ChatBubble>
  );
}

const styles = StyleSheet.create({ note: { fontStyle: 'italic' } });
