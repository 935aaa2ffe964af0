/*
 * Remembers for a week the styled avatars of a user and the pictures chosen for a trip. Entries
 * are named by id and, when known, the time of the record's last change, so readers must pass the
 * same time as writers. Avatars are replaced as a whole, while a trip's two pictures are merged
 * into what is stored, one change after the other.
 */
import { seriesByKey } from '@/core/tools/series';
import type { User } from '@/records/user';

import { agedCache } from './agedCache';

const WEEK = 7 * 86_400_000;

type Id = number | string;
type Time = string | number | null | undefined;

/** A record that has changed since has another name, so that nobody sees its old pictures. */
const nameOf = (id: Id, updatedAt: Time) =>
  updatedAt ? `${id}:${new Date(updatedAt).getTime()}` : String(id);

type StyledAvatars = NonNullable<User['styled_avatars']>;

const avatars = agedCache<{ userId: Id; avatars: StyledAvatars }>('styled_avatars_cache:', WEEK);

export async function setCachedStyledAvatars(
  userId: Id | null | undefined,
  list: StyledAvatars | null | undefined,
  updatedAt?: Time,
): Promise<void> {
  // User 7, changed at 1970-01-01T00:00:01Z, is stored as '7:1000', and without a time as '7'.
  if (userId && list) await avatars.set(nameOf(userId, updatedAt), { userId, avatars: list });
}

export async function getCachedStyledAvatars(
  userId: Id | null | undefined,
  { updatedAt }: { updatedAt?: Time } = {},
): Promise<StyledAvatars | null> {
  const entry = userId ? await avatars.get(nameOf(userId, updatedAt)) : null;
  // The name makes 7 and '7' alike, but this comparison does not: an entry saved under the number
  // answers null to the string.
  return entry && entry.userId === userId ? entry.avatars : null;
}

export const clearStyledAvatarsCache = (userId: Id): Promise<void> =>
  avatars.removeAllOf(String(userId));
export const clearAllStyledAvatarsCaches = avatars.clear;

/** The pictures that were chosen for a trip. */
interface TripStyle {
  styled_avatar_url: string | null;
  styled_map_url: string | null;
}

type StyledTrip = Partial<TripStyle> & { updated_at?: Time };

const styles = agedCache<TripStyle>('trip_style_cache:', WEEK);
const inTurn = seriesByKey();

/** A picture that is not named stays as it is. */
export async function setCachedTripStyle(
  tripId: Id | null | undefined,
  { updated_at, ...chosen }: StyledTrip,
): Promise<void> {
  if (!tripId) return;
  const name = nameOf(tripId, updated_at);
  // Read, merge and write form one turn. If an avatar and a map were saved side by side, both
  // could start from the old entry, and the later write would lose the other's picture.
  await inTurn(name, async () => {
    // With map 'm' stored and avatar 'a' chosen, both are saved. An explicit null clears a
    // picture, and so does an explicit undefined, which replaces the stored value and then falls
    // to null.
    const { styled_avatar_url = null, styled_map_url = null } = {
      ...(await styles.get(name)),
      ...chosen,
    };
    await styles.set(name, { styled_avatar_url, styled_map_url });
  });
}

export const updateCachedAvatarUrl = (
  tripId: Id,
  url: string | null,
  updatedAt?: Time,
): Promise<void> => setCachedTripStyle(tripId, { styled_avatar_url: url, updated_at: updatedAt });

export const updateCachedMapUrl = (
  tripId: Id,
  url: string | null,
  updatedAt?: Time,
): Promise<void> => setCachedTripStyle(tripId, { styled_map_url: url, updated_at: updatedAt });

export async function getCachedTripStyle(
  tripId: Id | null | undefined,
  updatedAt?: Time,
): Promise<TripStyle | null> {
  const style = tripId ? await styles.get(nameOf(tripId, updatedAt)) : null;
  return (
    style && { styled_avatar_url: style.styled_avatar_url, styled_map_url: style.styled_map_url }
  );
}

export const clearTripStyleCache = (tripId: Id): Promise<void> =>
  styles.removeAllOf(String(tripId));
export const clearAllTripStyleCaches = styles.clear;
