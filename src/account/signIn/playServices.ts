import { useEffect, useState } from 'react';

import { providerApps } from '@/platform/signIn';

let known = true;
let check: Promise<boolean> | null = null;

/** Whether the phone has Google's services. Asked once for the life of the app; never fails. */
export const checkGooglePlayServices = (): Promise<boolean> =>
  (check ??= providerApps
    .hasPlayServices()
    .catch(() => false)
    .then((has) => (known = has)));

/** True as long as nobody knows. */
export const getKnownGooglePlayServices = (): boolean => known;

export function useGooglePlayServices() {
  const [state, setState] = useState({ hasPlayServices: known, isLoading: true });
  useEffect(() => {
    let here = true;
    void checkGooglePlayServices().then(
      (hasPlayServices) => here && setState({ hasPlayServices, isLoading: false }),
    );
    return () => void (here = false);
  }, []);
  return state;
}
