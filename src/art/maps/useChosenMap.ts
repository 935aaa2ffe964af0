import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import type { StyledMap } from '@/records/styledMap';

import type { Imageable } from '../styles/imageable';
import { choiceKey, chosenMaps } from './chosenMaps';

/** The painted map on which a film plays; null is the plain one, and undefined not known yet. */
export function useChosenMap({ kind, id }: Imageable) {
  const chosen = useStore(
    chosenMaps.store,
    (all): StyledMap | null | undefined => all[choiceKey({ kind, id })],
  );
  useEffect(() => {
    if (chosen === undefined) void chosenMaps.restore({ kind, id });
  }, [chosen, kind, id]);
  return {
    chosen,
    choose: (map: StyledMap | null) => void chosenMaps.choose({ kind, id }, map),
  };
}
