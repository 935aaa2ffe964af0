import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { DraftChatMessage } from '@/records/draft';

import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';

/**
 * What the traveller and the assistant have said about a trip, once that is opened. What was read
 * stays when a load fails. While the assistant `isRunning`, there is more to read when it is done.
 */
export function useConversation({ id, userId }: DraftedTrip, isRunning: boolean) {
  const [isOpen, setOpen] = useState(false);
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
  return {
    isOpen,
    toggle: () => setOpen(!isOpen),
    messages: messages ?? [],
    loading: !messages && !hasFailed,
  };
}
