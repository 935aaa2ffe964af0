import { getCurrentLocale } from '@/core/texts/texts';

/** For who has never chosen: the app's own language, and Chinese or English. */
export function firstLanguages(): { own: string; other: string } {
  const own = getCurrentLocale();
  return { own, other: own === 'zh' ? 'en' : 'zh' };
}
