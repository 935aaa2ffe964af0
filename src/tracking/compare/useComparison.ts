import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { askForComparisons } from '@/offers/trackings/trackingCalls';

/** The tracked flights of one route. Undefined until they are known, null where there are none. */
export function useComparison(key: string | undefined) {
  const { online } = useNetworkState();
  const { user } = useAuth();
  const locale = useLocale();
  /** One that is stopped on its own screen is gone from here as well. */
  const count = useStore(priceTrackings.store).trackings.length;
  const {
    data: groups,
    error,
    retry,
  } = useFresh(() => askForComparisons(), [user?.id, user?.preferred_currency, locale, count]);
  return {
    group: groups && (groups.find((group) => group.key === key) ?? null),
    online,
    error,
    retry,
  };
}
