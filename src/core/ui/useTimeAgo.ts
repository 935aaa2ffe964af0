import { clock } from '@/platform/clock/clock';

import { timeAgo } from '../texts/format';
import { useLocale } from '../texts/useTexts';
import { useNow } from './useNow';

/** "5 minutes ago", from a time in milliseconds, for as long as a view is open. */
export function useTimeAgo(then: number): string {
  const locale = useLocale();
  return useNow(() => timeAgo(locale, then, clock.now()));
}
