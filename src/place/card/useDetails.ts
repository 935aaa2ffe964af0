import { useEffect, useEffectEvent, useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { loadDetails, mayHaveDetails, type ShownFrom } from './loadDetails';

/** Undefined while they are on their way. */
export function useDetails(stop: TripStop, from: ShownFrom): DestinationDetails | null | undefined {
  const locale = useLocale();
  const [details, setDetails] = useState<DestinationDetails | null>();
  const isAsked = mayHaveDetails(stop);
  const load = useEffectEvent(() => loadDetails(stop, from));
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        if (!isAsked) return;
        load().then(
          (found) => isCurrent() && setDetails(found),
          () => isCurrent() && setDetails(null),
        );
      }),
    [isAsked, locale, from.offline],
  );
  return isAsked ? details : null;
}
