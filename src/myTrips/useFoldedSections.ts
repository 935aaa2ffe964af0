import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { storedValue } from '@/core/tools/stored';

import type { FoldedSections } from './listRows';
import type { TripSectionKey } from './tripSections';

const stored = storedValue<FoldedSections>({
  key: 'my_trips_folded_sections',
  read: (value) => (value && typeof value === 'object' ? value : null),
});

/** Which sections show only their title. Old trips are out of the way until somebody wants them. */
export function useFoldedSections() {
  const [folded, setFolded] = useState<FoldedSections>({ past: true });
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        stored.get().then(
          (known) => isCurrent() && setFolded((now) => ({ ...now, ...known })),
          () => undefined,
        );
      }),
    [],
  );
  const toggle = (key: TripSectionKey) => {
    const next = { ...folded, [key]: !folded[key] };
    setFolded(next);
    stored.set(next).catch(() => undefined);
  };
  return { folded, toggle };
}
