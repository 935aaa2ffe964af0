import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { DraftChatMessage } from '@/records/draft';

import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';

interface Options {
  isOpen: boolean;
  /** The assistant is at work: there is more to read when it is done. */
  isRunning: boolean;
}

/** What the traveller and the assistant have said about a trip. What was read stays when a load fails. */
export function useConversation({ id, userId }: DraftedTrip, { isOpen, isRunning }: Options) {
  const [messages, setMessages] = useState<DraftChatMessage[] | null>(null);
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    if (!isOpen) return;
    return whileCurrent((isCurrent) => {
      userTripDraftsApi.getChatMessages({ id, userId }).then(
        (found) => isCurrent() && setMessages(found),
        () => isCurrent() && setFailed(true),
      );
    });
  }, [id, userId, isOpen, isRunning]);
  return { messages: messages ?? [], loading: !messages && !hasFailed };
}
