import { useEffect, useState } from 'react';

import { carriedValue } from '@/core/ui/carry';
import type { SharedItem } from '@/platform/app/launchLinks.types';

import { SharedImportSheet } from './SharedImportSheet';
import { leaveSheet, useSheetScreen } from './useSheetScreen';

/**
 * What another app has shared, over whatever was open. It comes in memory: an address that opens the
 * app names nothing that could be imported. Of several items, the first is the one.
 */
export function SharedImportScreen({ shared }: { shared: string | undefined }) {
  const [item] = useState(() => carriedValue<SharedItem>(shared));
  const sheet = useSheetScreen();
  useEffect(() => {
    if (!item) leaveSheet();
  }, [item]);
  return item && <SharedImportSheet item={item} sheet={sheet} />;
}
