let known: boolean | null = null;
let check: Promise<boolean> | null = null;

/** Whether the phone has Google's services. It is asked once for the life of the app. */
export const googlePlayServices = (): Promise<boolean> =>
  (check ??= import('@/platform/signIn/signIn')
    .then(({ providerApps }) => providerApps.hasPlayServices())
    .catch(() => false)
    .then((has) => (known = has)));

/** Counts as present as long as nobody knows. */
export const getKnownGooglePlayServices = (): boolean => known ?? true;
