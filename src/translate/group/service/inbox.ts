import { AssistantModelRequiredError } from '@/assistant/llmInferenceService';
import { whenAssistantComes } from '@/assistant/whenAssistantComes';
import type { GroupMessage } from '../groupState.types';
import type { MessageFrame } from '../protocol/frame.types';
import { checksSpeechTranslation } from '../../lines/speechCheck';
import { throttleStreamUpdates } from '../../lines/throttleStreamUpdates';
import { translateConversationLine } from '../../lines/translateConversationLine';
import { groupState } from './groupState';
import { createGroupVoice } from './groupVoice';
import type { OpenGroup } from './openGroup';
import { createReadingOrder } from './readingOrder';
import { createReadingPace } from './readingPace';

export interface Arrival {
  /** Messages are numbered anew whenever the guide's app was started again. */
  run: number;
  isMine?: boolean;
  /** It was said while this phone was away. */
  isMissed?: boolean;
  /** What this phone had on its way until now. */
  settled?: string;
}

/** All that is said in a group, in the language of this phone. */
export function createInbox(group: OpenGroup) {
  const voice = createGroupVoice(group);
  const order = createReadingOrder();
  const pace = createReadingPace();
  group.onEnd(order.end);

  const change = (id: string, next: Partial<GroupMessage>): void => {
    const { messages } = groupState.state;
    group.show({ messages: messages.map((one) => (one.id === id ? { ...one, ...next } : one)) });
  };

  async function translate(message: GroupMessage, isSpoken: boolean, hurry: AbortController) {
    const { id, originalText, sourceLanguage, targetLanguage } = message;
    const speech = isSpoken ? voice.begin(targetLanguage) : null;
    const mayChange = checksSpeechTranslation(sourceLanguage, targetLanguage);
    if (isSpoken && !pace.allowsCare(originalText)) hurry.abort();
    const measure = pace.begin(originalText, hurry.signal.aborted);
    const show = throttleStreamUpdates((translatedText) =>
      change(id, { translatedText, translationState: 'streaming' }),
    );
    try {
      const translation = await translateConversationLine(
        originalText,
        sourceLanguage,
        targetLanguage,
        {
          signal: group.signal,
          hurry: hurry.signal,
          onPartialResult(text) {
            measure();
            if (!mayChange) speech?.part(text);
            show(text);
          },
        },
      );
      const translatedText = translation.trim() ? translation : originalText;
      change(id, { translatedText, translationState: 'done' });
      readWhatWaits();
      if (translation.trim()) speech?.end(translation);
      else if (isSpoken) voice.begin(sourceLanguage).end(originalText);
    } catch (error) {
      if (group.signal.aborted) return;
      const modelMissing = error instanceof AssistantModelRequiredError;
      if (!modelMissing) console.error('[GroupTranslation] translation failed:', error);
      change(id, { translatedText: originalText, translationState: 'unavailable' });
      if (modelMissing) group.show({ modelMissing });
      else readWhatWaits();
    }
  }

  /** In the language that is wanted when its turn comes. */
  const read = (id: string, isSpoken: boolean) => async (hurry: AbortController) => {
    const { messages, myLanguage: targetLanguage } = groupState.state;
    const message = messages.find((one) => one.id === id);
    if (!message) return;
    const { originalText, sourceLanguage, translationState } = message;
    const isRead = message.targetLanguage === targetLanguage && translationState === 'done';
    if (sourceLanguage === targetLanguage) {
      const readable = { translatedText: originalText, translationState: 'done' } as const;
      if (!isRead) change(id, { targetLanguage, ...readable });
      if (isSpoken) voice.begin(targetLanguage).end(originalText);
    } else if (!isRead) {
      const pending = { translatedText: '', translationState: 'pending' } as const;
      change(id, { targetLanguage, ...pending });
      await translate({ ...message, targetLanguage }, isSpoken, hurry);
    }
  };

  function readAnew(): void {
    const { messages, myLanguage } = groupState.state;
    for (const { id, isMine, targetLanguage, translationState } of messages)
      if (!isMine && (targetLanguage !== myLanguage || translationState === 'unavailable'))
        order.readLater(read(id, false));
  }

  /** The assistant is there, or starts at last. */
  function readWhatWaits(): void {
    if (!groupState.state.modelMissing) return;
    group.show({ modelMissing: false });
    readAnew();
  }
  group.onEnd(whenAssistantComes(readWhatWaits));

  return {
    receive(
      frame: MessageFrame,
      { run, isMine = false, isMissed = false, settled }: Arrival,
    ): void {
      const { sequence, body, sourceLanguage, sentAt, senderId, senderName } = frame;
      const { messages, outgoing, myLanguage } = groupState.state;
      const isReadable = isMine || sourceLanguage === myLanguage;
      const message: GroupMessage = {
        id: `${run}-${sequence}`,
        sequence,
        originalText: body,
        translatedText: isReadable ? body : '',
        sourceLanguage,
        targetLanguage: isReadable ? sourceLanguage : myLanguage,
        translationState: isReadable ? 'done' : 'pending',
        sentAt,
        senderId,
        ...(senderName && !isMine && { senderName }),
        isMine,
      };
      group.show({
        messages: [...messages, message],
        ...(settled && { outgoing: outgoing.filter(({ id }) => id !== settled) }),
      });
      if (isMine) return;
      if (isMissed) order.readLater(read(message.id, false));
      else order.readNow(read(message.id, true));
    },

    /** The traveller reads another language from now on. */
    readAnew,
  };
}

export type Inbox = ReturnType<typeof createInbox>;
