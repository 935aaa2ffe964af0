import { useFresh } from '@/core/client/useFresh';

import { fetchConversation, sendMessage, shareContact } from '../../client/agencyCalls';

/** A conversation with an agency, and the traveller's part in it. */
export function useAgencyConversation(id: number) {
  const { data: conversation, problem, retry, change } = useFresh(fetchConversation, id);
  return {
    conversation,
    problem,
    retry,

    /** Answers whether it has arrived. */
    async send(body: string): Promise<boolean> {
      try {
        const message = await sendMessage(id, body);
        // Sent again after a lost answer, it may stand there already.
        change(({ messages }) => ({
          messages: [...messages.filter((one) => one.id !== message.id), message],
        }));
        return true;
      } catch (error) {
        console.warn('A message to an agency failed:', error);
        return false;
      }
    },

    /** Lets the agency see the traveller's email address. Answers whether it does. */
    async showContact(): Promise<boolean> {
      try {
        await shareContact(id);
        change(() => ({ contact_shared: true }));
        return true;
      } catch {
        return false;
      }
    },
  };
}
