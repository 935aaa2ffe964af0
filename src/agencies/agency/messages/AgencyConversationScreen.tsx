import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useShown } from '@/core/client/useShown';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { MessageField } from '@/core/ui/MessageField';
import { Screen } from '@/core/ui/Screen';
import { readingWidth, space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useKeyboardShown } from '@/core/ui/useKeyboardShown';
import { KeyboardAvoidingView } from '@/platform/screen/keyboard';
import type { AgencyMessage } from '@/records/agency';

import { sendingTexts } from '../sendingTexts';
import { ContactNote } from './ContactNote';
import { LONGEST_LETTER } from './longestLetter';
import { MessageBubble } from './MessageBubble';
import { messageTexts } from './messageTexts';
import { useAgencyConversation } from './useAgencyConversation';

/** What a traveller and an agency have written to each other. */
export function AgencyConversationScreen({ id }: { id: number }) {
  const { conversation, problem, retry, send, showContact } = useAgencyConversation(id);
  const { user } = useAuth();
  const thread = useRef<ScrollView>(null);
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <Screen
        back
        title={conversation?.agency.name ?? ''}
        subtitle={conversation?.package?.title}
        scroll={false}
        padded={false}
        overTab={false}
      >
        {conversation ? (
          <>
            <ScrollView
              ref={thread}
              keyboardShouldPersistTaps="handled"
              onContentSizeChange={() => thread.current?.scrollToEnd({ animated: false })}
              contentContainerStyle={styles.thread}
            >
              {conversation.messages.map((message) => (
                <MessageBubble
                  key={message.id}
                  message={message}
                  agencyName={conversation.agency.name}
                />
              ))}
              {!conversation.contact_shared && !!user?.email && (
                <ContactNote onShare={showContact} />
              )}
            </ScrollView>
            <Composer messages={conversation.messages} onSend={send} />
          </>
        ) : (
          <View style={styles.thread}>
            {problem ? (
              <ErrorNotice text={problem} onRetry={retry} />
            ) : (
              <SkeletonList picture={false} />
            )}
          </View>
        )}
      </Screen>
    </KeyboardAvoidingView>
  );
}

interface ComposerProps {
  messages: AgencyMessage[];
  /** Answers whether the message has arrived. Until then its words stay. */
  onSend: (words: string) => Promise<boolean>;
}

function Composer({ messages, onSend }: ComposerProps) {
  const t = useTexts(messageTexts, sendingTexts);
  const { colors } = useColors();
  const { bottom } = useSafeAreaInsets();
  const isWriting = useKeyboardShown();
  const [text, setText] = useState('');
  const [state, setState] = useState<'writing' | 'sending' | 'failed'>('writing');
  useShown(messages, !!text && state !== 'writing');

  async function send(words: string): Promise<void> {
    setState('sending');
    const hasArrived = await onSend(words);
    setState(hasArrived ? 'writing' : 'failed');
    if (hasArrived) setText((now) => (now.trim() === words ? '' : now));
  }

  return (
    <View
      style={[
        styles.composer,
        { borderTopColor: colors.separator, paddingBottom: space.m + (isWriting ? 0 : bottom) },
      ]}
    >
      {state === 'failed' && (
        <Text size="small" color="errorText" aria-live="polite">
          {t('agency_market.ask.failed')}
        </Text>
      )}
      <View style={styles.field}>
        <MessageField
          label={t('agency_market.thread.placeholder')}
          sendLabel={t('agency_market.ask.send')}
          value={text}
          maxLength={LONGEST_LETTER}
          disabled={state === 'sending'}
          onChangeText={setText}
          onSend={(words) => void send(words)}
        />
      </View>
    </View>
  );
}

const column = { width: '100%', maxWidth: readingWidth, alignSelf: 'center' } as const;
const styles = StyleSheet.create({
  fill: { flex: 1 },
  thread: { ...column, gap: space.m, padding: space.l },
  composer: {
    gap: space.s,
    paddingTop: space.m,
    paddingHorizontal: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  field: { ...column, flexDirection: 'row' },
});
