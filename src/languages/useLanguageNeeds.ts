import { useMemo, useSyncExternalStore } from 'react';

import type { LanguageNeeds } from './languageNeeds';
import { languageSupport } from './languageSupport';

/** Reckons again only when something may have changed. */
function followNeeds(languages: string[]) {
  let needs: LanguageNeeds | null = null;
  return {
    subscribe: (listener: () => void) =>
      languageSupport.subscribe(() => {
        needs = null;
        listener();
      }),
    get: () => (needs ??= languageSupport.needsFor(languages)),
  };
}

/** What some languages need to work without a network. */
export function useLanguageNeeds(languages: readonly string[]): LanguageNeeds {
  const list = languages.join('\0');
  const followed = useMemo(() => followNeeds(list ? list.split('\0') : []), [list]);
  return useSyncExternalStore(followed.subscribe, followed.get);
}
