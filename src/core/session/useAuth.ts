import { useStore } from '../tools/useStore';

import { session } from './session';

const { signIn, signInAsGuest, signOut, refreshUser, updateUser } = session;

/** Who is signed in, for screens. */
export function useAuth() {
  const { user, token, isLoading } = useStore(session.store);
  const hasAccount = !!token && !!user;
  return {
    user,
    token,
    isLoading,
    /** With an account that is not a guest's. */
    isAuthenticated: hasAccount && !user.anonymous,
    isGuest: hasAccount && !!user.anonymous,
    /** A guest's counts. */
    hasAccount,
    signIn,
    signInAsGuest,
    signOut,
    refreshUser,
    updateUser,
  };
}
