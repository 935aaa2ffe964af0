import type { StyledAvatar } from '@/records/styledMap';
import type { User } from '@/records/user';

/** Whether there is a photo of the traveller from which portraits can be painted. */
export const hasUploadedAvatar = (user: User | null): boolean =>
  !!user &&
  (['uploaded', 'styled'].includes(user.avatar_source ?? '') || !!user.original_avatar_url);

/** The photo itself, also while a painting stands for it. */
export const photoOf = (user: User | null): string | null =>
  user?.original_avatar_url || user?.avatar_url || null;

/** What a link of a film calls the picture of the traveller that rides along. */
export function avatarStyleOf(
  user: User | null,
  paintings: readonly StyledAvatar[],
  address: string | null,
): string | null {
  if (!address) return null;
  const painting = [...paintings, ...(user?.styled_avatars ?? [])].find(
    ({ image_url, thumbnail_url }) => [image_url, thumbnail_url].includes(address),
  );
  return painting?.style ?? (hasUploadedAvatar(user) ? 'uploaded' : null);
}
