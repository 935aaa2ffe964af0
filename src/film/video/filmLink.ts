import { getCurrentLocale } from '@/core/texts/texts';
import { webAddress } from '@/core/ui/links';

/** Friends read the page in the language of whoever sends it, and see who rides along. */
export function filmLink(link: string, avatarStyle: string | null): string | null {
  const safe = webAddress(link);
  if (!safe) return null;
  const address = new URL(safe);
  if (getCurrentLocale() !== 'en') address.searchParams.set('locale', getCurrentLocale());
  if (avatarStyle) address.searchParams.set('avatar', avatarStyle);
  return address.href;
}
