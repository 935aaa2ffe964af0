import { useEffect, useState } from 'react';

import { providerApps } from '@/platform/signIn';

/** Counts as present as long as nobody knows. */
let known = true;
let check: Promise<boolean> | null = null;

/** Whether the phone has Google's services. It is asked once for the life of the app. */
export function useGooglePlayServices(): boolean {
  const [present, setPresent] = useState(known);
  useEffect(() => {
    check ??= providerApps
      .hasPlayServices()
      .catch(() => false)
      .then((has) => (known = has));
    void check.then(setPresent);
  }, []);
  return present;
}
