import { webAddress } from '@/core/ui/links';
import { inOwnLanguage } from '@/sharing/tripLink';

/** Friends also see who rides along. */
export function filmLink(link: string, avatarStyle: string | null): string | null {
  const safe = webAddress(inOwnLanguage(link));
  if (!safe || !avatarStyle) return safe;
  const address = new URL(safe);
  address.searchParams.set('avatar', avatarStyle);
  return address.href;
}
