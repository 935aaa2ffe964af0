import { useNavigation } from 'expo-router';

import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';
import type { LiveTranslationSession } from '../kept/liveSession.types';
import { liveTranslationService } from '../live/liveTranslationService';

/** Goes on with a conversation, on the live screen from which one came if there is one. */
export function useOpenConversation() {
  const navigation = useNavigation();
  return (session: LiveTranslationSession): void => {
    // The second of two quick taps comes when the screen is already going.
    if (!navigation.isFocused()) return;
    liveTranslationService.loadFromHistory(session);
    const below = navigation.getState()?.routes.at(-2);
    if (below?.name === 'live-translate') router.back();
    else pushOnce('/live-translate');
  };
}
