import { useEffect, useState } from 'react';

/** Counts as present as long as nobody knows. */
let known = true;
let check: Promise<boolean> | null = null;

/** Whether the phone has Google's services. It is asked once for the life of the app. */
export function useGooglePlayServices(): { hasPlayServices: boolean; isLoading: boolean } {
  const [answer, setAnswer] = useState({ hasPlayServices: known, isLoading: true });
  useEffect(() => {
    check ??= import('@/platform/signIn')
      .then(({ providerApps }) => providerApps.hasPlayServices())
      .catch(() => false)
      .then((has) => (known = has));
    void check.then((hasPlayServices) => setAnswer({ hasPlayServices, isLoading: false }));
  }, []);
  return answer;
}
