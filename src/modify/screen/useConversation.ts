import { useState } from 'react';

import { useLoaded } from '@/core/client/useLoaded';

import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';

/**
 * What the traveller and the assistant have said about a trip, once that is opened. What was read
 * stays when a load fails. While the assistant `isRunning`, there is more to read when it is done.
 */
export function useConversation({ id, userId }: DraftedTrip, isRunning: boolean) {
  const [isOpen, setOpen] = useState(false);
  const read = () => userTripDraftsApi.getChatMessages({ id, userId });
  const { data: messages, error } = useLoaded(isOpen ? read : null, [id, userId, isRunning]);
  return {
    isOpen,
    toggle: () => setOpen(!isOpen),
    messages: messages ?? [],
    loading: !messages && !error,
  };
}
