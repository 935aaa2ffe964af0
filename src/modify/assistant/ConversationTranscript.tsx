/*
 * Shows a conversation as a column of bubbles, the travellers' words on one side and the
 * assistant's answers on the other. Without messages it shows a spinner while they load, or else a
 * line saying that there are none. It keeps no state: what appears follows from the props.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { NUVI } from '@/plan/nuvi/activity';
import type { DraftChatMessage } from '@/records/draft';

import { wishesOfMessage } from '../notes/pendingNotes';
import { assistantTexts } from './assistantTexts';

type Props = {
  messages: readonly Pick<DraftChatMessage, 'id' | 'role' | 'content' | 'user_name'>[];
  loading?: boolean;
};

/** What was said to the assistant about a trip, and what it answered. */
export function ConversationTranscript({ messages, loading = false }: Props) {
  const t = useTexts(assistantTexts);
  const { colors } = useColors();
  // Loading matters just while the list is empty. Messages that are already there stay in sight
  // during a reload.
  if (!messages.length)
    return loading ? (
      <ActivityIndicator color={colors.primary} />
    ) : (
      <Text color="textSecondary">{t('modify.conversation_empty')}</Text>
    );
  return (
    <View style={styles.messages}>
      {messages.map(({ id, role, content, user_name }) => {
        // Whoever isn't the assistant counts as a traveller, so several people may share this
        // side, told apart by `user_name`; an empty name becomes the word for "you". Their text
        // passes through `wishesOfMessage`, while an answer is shown as it came.
        const own = role !== 'assistant';
        const ink = own ? 'buttonText' : 'text';
        return (
          <View
            key={id}
            accessible
            style={[
              styles.bubble,
              own
                ? [styles.own, { backgroundColor: colors.primary }]
                : [styles.answer, { backgroundColor: colors.backgroundTertiary }],
            ]}
          >
            <Text size="caption" weight="bold" color={ink}>
              {own ? user_name || t('modify.you') : NUVI}
            </Text>
            <Text color={ink}>
              {own ? wishesOfMessage(content, (day) => t('modify.tray_day', { day })) : content}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Start and end instead of left and right let the bubbles change sides in languages written from
 * right to left.
 */
const styles = StyleSheet.create({
  messages: { gap: space.s },
  bubble: {
    maxWidth: '88%',
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.l,
  },
  own: { alignSelf: 'flex-end', borderEndEndRadius: radius.s / 2 },
  answer: { alignSelf: 'flex-start', borderEndStartRadius: radius.s / 2 },
});
