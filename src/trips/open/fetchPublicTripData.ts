import type { Trip } from '@/records/trip';
import { ApiError } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { getCurrentLocale } from '@/core/texts/texts';

type PublicSource = NonNullable<Trip['public_source']>;

type PublicTripAnswer = Pick<Trip, 'creator_avatar'> & {
  trip?: Trip | null;
  sharing?: Partial<Trip> | null;
};

/** Who reads a shared trip may have no account, which would tell the backend their language. */
const readers: Record<PublicSource, (token: string) => Promise<Trip | null>> = {
  async user_trip_preference(token) {
    const body = await apiFetchJSON<PublicTripAnswer | null>(
      apiPath`/public_trips/${token}.json?locale=${getCurrentLocale()}`,
    );
    if (!body?.trip) return null;
    const sharing = body.sharing ?? {};
    return {
      ...body.trip,
      creator_avatar: body.creator_avatar,
      share_token: sharing.share_token || token,
      shareable_url: sharing.shareable_url,
      social_share_url: sharing.social_share_url,
      likes_count: sharing.likes_count,
      views_count: sharing.views_count,
      liked_by_current_user: sharing.liked_by_current_user,
    };
  },
  async trip(token) {
    const body = await apiFetchJSON<Trip | null>(
      apiPath`/trips/${token}/public.json?locale=${getCurrentLocale()}`,
    );
    return body && (body.id || body.name)
      ? { ...body, share_token: body.share_token || token }
      : null;
  },
};

const isMissing = (error: unknown) => error instanceof ApiError && error.status === 404;

/**
 * A shared trip by the token of its link. Links don't say which of the two kinds they are, so the
 * other one is asked when the likelier one has nothing. Only when neither knows the token is the
 * trip gone; any other failure may pass.
 */
export async function fetchPublicTripData(
  token: string,
  source: PublicSource = 'user_trip_preference',
): Promise<Trip> {
  const other = source === 'trip' ? 'user_trip_preference' : 'trip';
  let failure: unknown = null;
  for (const from of [source, other] as const) {
    try {
      const trip = await readers[from](token);
      if (trip) return { ...trip, type: 'public_trip', public_source: from };
    } catch (error) {
      if (!isMissing(error)) failure ??= error;
    }
  }
  throw failure ?? new ApiError('PUBLIC_TRIP_NOT_FOUND', 404);
}
