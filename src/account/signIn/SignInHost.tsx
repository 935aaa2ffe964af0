import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';

import { signInSheet } from './openSignIn';

const SignInSheet = lateView(() => import('./SignInSheet').then((file) => file.SignInSheet));

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function SignInHost() {
  const state = useStore(signInSheet);
  if (!state) return null;
  const close = () => signInSheet.replaceState({ ...state, open: false });
  return <SignInSheet visible={state.open} onClose={close} request={state.request} />;
}
