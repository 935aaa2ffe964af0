import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';

import { createPositionFix } from './positionFix';

/** "I'm here": the search ends with the view that holds it. */
export function useHighAccuracyFix() {
  const [search] = useState(() => createPositionFix());
  const { status, fix } = useStore(search);
  useEffect(() => search.cancel, [search]);
  return { status, fix, start: search.start, cancel: search.cancel };
}
