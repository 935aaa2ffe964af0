import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { appState } from '@/platform/app/appState';

import { unreadCount } from './unreadCount';

/** Asked for when the app comes to the front, and for each account anew. Null for who has no inbox. */
export function useUnreadCount(): number | null {
  const { user, isAuthenticated } = useAuth();
  const count = useStore({ subscribe: unreadCount.subscribe, getState: unreadCount.get });
  const userId = isAuthenticated ? user?.id : undefined;
  useEffect(() => {
    if (!userId) return;
    void unreadCount.refresh();
    return appState.onChange((active) => {
      if (active) void unreadCount.refresh();
    });
  }, [userId]);
  return userId ? count : null;
}
