import { useEffect, useRef, useState } from 'react';

import { apiSend } from '../client/apiFetch';
import { whileCurrent } from '../tools/latest';

import { hasAIConsent, recordAIConsent } from './consent';
import { session } from './session';
import { useAuth } from './useAuth';
import { repeatable } from '../client/repeatable';

async function agree(userId: number): Promise<void> {
  await recordAIConsent(userId);
  try {
    await apiSend('/api/mobile/auth/ai_consent', repeatable('POST'));
    await session.refreshUser();
  } catch (error) {
    console.warn('Failed to sync AI consent to server:', error);
  }
}

/**
 * Asks once whether trip details may go to AI services. A screen runs its action when
 * `requireConsent` answers true; otherwise the action waits for the dialog's answer.
 */
export function useAIConsent() {
  const { user } = useAuth();
  const userId = user?.id ?? null;
  const onRecord = !!user?.ai_consent_accepted_at;
  const [agreedUser, setAgreedUser] = useState<{ id: number | null; agreed: boolean } | null>(null);
  const [showConsentModal, setShowConsentModal] = useState(false);
  const waiting = useRef<(() => void) | null>(null);

  useEffect(() => {
    if (userId === null) return;
    if (onRecord) {
      void recordAIConsent(userId);
      return;
    }
    return whileCurrent((isCurrent) => {
      void hasAIConsent(userId).then(
        (agreed) => isCurrent() && setAgreedUser({ id: userId, agreed }),
      );
    });
  }, [userId, onRecord]);

  // What another user answered doesn't count.
  const known = agreedUser?.id === userId ? agreedUser : null;
  const hasConsented = onRecord || !!known?.agreed;

  return {
    hasConsented,
    isLoading: userId !== null && !onRecord && !known,
    showConsentModal,
    requireConsent(action: () => void): boolean {
      if (hasConsented) return true;
      if (!showConsentModal) {
        waiting.current = action;
        setShowConsentModal(true);
      }
      return false;
    },
    handleAgree(): void {
      const action = waiting.current;
      waiting.current = null;
      setAgreedUser({ id: userId, agreed: true });
      setShowConsentModal(false);
      action?.();
      if (userId !== null) void agree(userId);
    },
    handleCancel(): void {
      waiting.current = null;
      setShowConsentModal(false);
    },
  };
}
