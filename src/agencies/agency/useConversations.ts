import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import type { AgencyConversationItem } from '@/records/agency';

import { fetchConversations } from '../client/agencyCalls';

/** Nobody who has no account yet has written to an agency. */
const conversationsOf = async (userId: number | undefined): Promise<AgencyConversationItem[]> =>
  userId ? fetchConversations() : [];

/** All conversations of the traveller with agencies. */
export const useConversations = () => useFresh(conversationsOf, useAuth().user?.id);
