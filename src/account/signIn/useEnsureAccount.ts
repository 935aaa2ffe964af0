import { getNetworkErrorMessage, isNetworkError } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';

import { accountTexts } from './accountTexts';

let pending: Promise<boolean> | null = null;

async function signInAsGuest(): Promise<boolean> {
  try {
    await session.signInAsGuest();
    return true;
  } catch (error) {
    console.warn('[useEnsureAccount] guest sign-in failed:', error);
    const { t } = accountTexts;
    const reason = isNetworkError(error)
      ? t('account_on_demand.failed_message')
      : getNetworkErrorMessage(error);
    dialog.notice(t('account_on_demand.failed_title'), reason);
    return false;
  }
}

/** Answers whether there is an account. Where there is none, a guest's is made first, once for all. */
export async function ensureAccount(): Promise<boolean> {
  await session.restored();
  const { token, user } = session.store.getState();
  if (token && user) return true;
  return (pending ??= signInAsGuest().finally(() => (pending = null)));
}

/** For actions that need an account, asked when they are pressed. */
export const useEnsureAccount = () => ensureAccount;
