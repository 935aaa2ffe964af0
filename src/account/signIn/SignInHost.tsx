import { lazy, Suspense, useSyncExternalStore } from 'react';

import { signInSheet } from './openSignIn';

const SignInSheet = lazy(() =>
  import('./SignInSheet').then((file) => ({ default: file.SignInSheet })),
);

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function SignInHost() {
  const state = useSyncExternalStore(signInSheet.subscribe, signInSheet.getState);
  if (!state) return null;
  const close = () => signInSheet.replaceState({ ...state, open: false });
  return (
    <Suspense fallback={null}>
      <SignInSheet visible={state.open} onClose={close} request={state.request} />
    </Suspense>
  );
}
