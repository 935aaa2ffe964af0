import { setRecentSpeechTerms } from '@/hearing/turns/speechContext';

import { setAskedBackFromHistory } from '../context/askedBack';
import { setConversationExchangesFromHistory } from '../context/conversationContext';
import { recentEntityNames, setRecentEntitiesFromHistory } from '../context/recentEntities';
import type { CommandHistoryEntry } from '../history/commandHistory.types';

/** So that "there" and "the other one" are understood, and names that were said are heard again. */
export function rememberContext(history: readonly CommandHistoryEntry[]): void {
  setRecentEntitiesFromHistory(history);
  setRecentSpeechTerms(recentEntityNames(history));
  setConversationExchangesFromHistory(history);
  setAskedBackFromHistory(history);
}
