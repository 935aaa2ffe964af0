import { useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { router } from '@/core/ui/router';

import { type AgencyQuestion, startConversation } from '../../client/agencyCalls';

/** Sends the first question to an agency, and leads on to the conversation. */
export function useQuestion() {
  const { hasAccount, signInAsGuest } = useAuth();
  const flight = useSingleFlight();
  const [state, setState] = useState<'writing' | 'sending' | 'failed'>('writing');

  async function send(question: AgencyQuestion): Promise<void> {
    setState('sending');
    try {
      // The answer needs somebody to come to.
      if (!hasAccount) await signInAsGuest();
      const { id } = await startConversation(question);
      router.replace(`/agency-messages/${id}`);
    } catch (error) {
      console.warn('A question to an agency failed:', error);
      setState('failed');
    }
  }

  return {
    isSending: state === 'sending',
    hasFailed: state === 'failed',
    send: (question: AgencyQuestion) => void flight.run(() => send(question)),
  };
}
