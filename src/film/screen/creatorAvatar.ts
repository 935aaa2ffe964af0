import type { Trip } from '@/records/trip';

/** What the link calls the maker's own photo. */
const OWN_PHOTO = 'uploaded';

/** The picture of who made a shared trip, unless the link asks for another than they have. */
export function creatorAvatarOf(
  { creator_avatar: avatar }: Pick<Trip, 'creator_avatar'>,
  asked?: string,
): string | null {
  if (!avatar) return null;
  const style = asked === OWN_PHOTO ? 'original' : asked;
  if (style && avatar.style !== style) return null;
  return avatar.thumbnail_url || avatar.image_url || null;
}
