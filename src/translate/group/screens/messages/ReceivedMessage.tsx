import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { LanguageText } from '@/translate/lines/LanguageText';
import { lineTexts } from '@/translate/lines/lineTexts';

import type { GroupMessage } from '../../groupState.types';
import { HOST_SENDER_ID } from '../../protocol/limits';
import { groupTexts } from '../groupTexts';
import { ChatBubble } from './ChatBubble';
import { messageTexts } from './messageTexts';

type Props = {
  message: GroupMessage;
  /** The assistant that is being loaded. */
  warming: string | null;
  hasAssistant: boolean;
  onReplay: (message: GroupMessage) => void;
};

/** What somebody else has said, and below it in the language of this phone. A press reads it aloud. */
export const ReceivedMessage = memo(function ReceivedMessage(props: Props) {
  const { message, onReplay } = props;
  const t = useTexts(groupTexts, messageTexts);
  /** Not where it was said in this phone's language. */
  const needsOriginal =
    message.translationState !== 'done' || message.translatedText !== message.originalText;
  const isFromHost = message.senderId === HOST_SENDER_ID;
  const sender =
    message.senderName ||
    (isFromHost
      ? t('group_translate.guide')
      : t('group_translate.tourist_n', { n: message.senderId }));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityHint={t('group_translate.replay_hint')}
      onPress={() => onReplay(message)}
      style={({ pressed }) => [styles.message, pressed && styles.pressed]}
    >
      <ChatBubble kind="others">
        <View style={styles.sender}>
          <Icon name={isFromHost ? 'megaphone' : 'user'} size={14} color="textSecondary" />
          <Text size="caption" weight="bold" color="textSecondary" style={styles.name}>
            {sender}
          </Text>
          {message.translationState !== 'pending' && (
            <Icon name="speaker" size={14} color="primary" />
          )}
        </View>
        {needsOriginal && (
          <LanguageText size="small" color="textSecondary" language={message.sourceLanguage}>
            {message.originalText}
          </LanguageText>
        )}
        <Translation {...props} />
      </ChatBubble>
    </Pressable>
  );
});

function Translation({ message, warming, hasAssistant }: Props) {
  const t = useTexts(messageTexts, lineTexts);
  const { translationState: state, translatedText, targetLanguage } = message;
  if (state === 'pending')
    return (
      <Text size="small" style={styles.note}>
        {warming ? t('group_translate.warming_up', { model: warming }) : t('translate.translating')}
      </Text>
    );
  if (state === 'unavailable')
    return (
      <Text size="small" color="textSecondary" style={styles.note}>
        {hasAssistant
          ? t('live_translate.translation_unavailable')
          : t('group_translate.translation_unavailable')}
      </Text>
    );
  return (
    <LanguageText
      size="title"
      language={targetLanguage}
      grows={state === 'streaming'}
      aria-live="polite"
    >
      {translatedText}
    </LanguageText>
  );
}

const styles = StyleSheet.create({
  message: { alignSelf: 'flex-start', maxWidth: '90%' },
  pressed: { opacity: 0.7 },
  sender: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  name: { flexShrink: 1, textTransform: 'uppercase' },
  note: { fontStyle: 'italic' },
});
