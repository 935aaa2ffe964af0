import type { Trip, TripKind } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

type TagPath = '/trip/[id]/destinations/focus_tag/[tag]';

/** The screen with the stops of a trip that serve a tag, or null when the trip can't be asked for. */
export function tagPath(
  { id, type, userId, shareToken }: TripAddress,
  tag: string,
): TagPath | null {
  const name = type === 'public_trip' ? shareToken : id;
  if (!name || (type === 'user_trip' && !userId)) return null;
  const query = new URLSearchParams();
  if (type !== 'trip') query.append('type', type);
  if (type === 'user_trip') query.append('userId', String(userId));
  if (type === 'public_trip') query.append('shareToken', String(shareToken));
  const path = `/trip/${encodeURIComponent(name)}/destinations/focus_tag/${encodeURIComponent(tag)}`;
  return `${path}${type === 'trip' ? '' : `?${query}`}` as TagPath;
}

/** The same from the trip's page. Who is watched over shares the way, and no more. */
export const tagPathOf = (trip: Trip, type: TripKind, tag: string): TagPath | null =>
  trip.is_watch_over_me
    ? null
    : tagPath({ id: trip.id, type, userId: trip.user_id, shareToken: trip.share_token }, tag);

type Parameters = Partial<Record<'id' | 'type' | 'userId' | 'shareToken', string>>;

/** Which trip the screen's own address names. */
export function tagAddressFrom({ id, type, userId, shareToken }: Parameters): TripAddress {
  if (type === 'public_trip') return { id: null, type, shareToken: shareToken ?? id };
  return {
    id: Number(id) || null,
    type: type === 'user_trip' ? type : 'trip',
    userId: Number(userId) || null,
  };
}
