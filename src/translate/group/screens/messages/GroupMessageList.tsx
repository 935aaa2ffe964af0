import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { assistantName } from '@/assistant/assistantModels';
import { llmWarmup } from '@/assistant/loadedModel';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useStore } from '@/core/tools/useStore';
import { EmptyState } from '@/core/ui/EmptyState';
import { JumpToLatestButton } from '@/core/ui/JumpToLatestButton';
import { space } from '@/core/ui/scale';
import { useJumpToLatest } from '@/core/ui/useJumpToLatest';
import { clock } from '@/platform/clock/clock';

import type { GroupTranslationState } from '../../groupState.types';
import { groupTranslationService as group } from '../../service/groupTranslationService';
import { HeardText, OwnMessage } from './OwnMessage';
import { ReceivedMessage } from './ReceivedMessage';

type Props = {
  state: GroupTranslationState;
  /** Above the first message. */
  header?: ReactNode;
  /** While there are no messages. */
  emptyText?: string;
};

/** A new message is drawn first. */
const SCROLL_AFTER_MS = 100;

/** All that the group has said, the newest at the end, and what this phone is about to say. */
export function GroupMessageList({ state, header, emptyText }: Props) {
  const { messages, outgoing, myLanguage, autoListening } = state;
  const { activeModel } = useAssistantModels();
  const isWarming = useStore(llmWarmup) === 'warming';
  const hasAssistant = activeModel !== 'none';
  const warming = isWarming && hasAssistant ? assistantName(activeModel) : null;

  const isHeard = state.turnState === 'listening' || autoListening;
  const count = messages.length + outgoing.length;
  const scroll = useRef<ScrollView>(null);
  const jump = useJumpToLatest({ scroll, enabled: count > 0 || isHeard, followContent: true });
  const lastCount = useRef(0);
  const toEnd = useEffectEvent(() => clock.after(SCROLL_AFTER_MS, jump.jump));
  useEffect(() => {
    const hasGrown = count > lastCount.current;
    lastCount.current = count;
    if (hasGrown) return toEnd();
  }, [count]);
  useEffect(() => {
    if (isHeard) return toEnd();
  }, [isHeard]);

  return (
    <View style={styles.area}>
      <ScrollView
        ref={scroll}
        {...jump.scrollEvents}
        scrollEventThrottle={100}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
      >
        {header}
        {!messages.length && emptyText && <EmptyState icon="message" text={emptyText} />}
        {messages.map((message) =>
          message.isMine ? (
            <OwnMessage
              key={message.id}
              text={message.originalText}
              language={message.sourceLanguage}
            />
          ) : (
            <ReceivedMessage
              key={message.id}
              message={message}
              warming={warming}
              hasAssistant={hasAssistant}
              onReplay={group.replayMessage}
            />
          ),
        )}
        {outgoing.map(({ id, text, state: waits }) => (
          <OwnMessage key={id} text={text} language={myLanguage} waits={waits} />
        ))}
        {isHeard && <HeardText {...state} />}
      </ScrollView>
      <JumpToLatestButton
        visible={jump.visible}
        hasUnseen={jump.hasUnseen}
        bottom={space.m}
        onPress={jump.jump}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  list: { flexGrow: 1, gap: space.m, padding: space.l },
});
