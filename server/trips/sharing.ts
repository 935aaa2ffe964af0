/*
 * Makes the link of a shared trip and tells its state to a reader. The link, its likes and its
 * views outlive the closing of a trip, so opening it again uses the same link.
 */
import { randomBytes } from 'node:crypto';
import type { TripSharing } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { type SharedTrip, type StoredTrip, tripsOf } from './trips';

/**
 * Only shareToken makes a trip public. A closed trip still tells the token it had, and without a
 * reader nothing counts as liked.
 */
export function sharingOf({ shareToken, shared }: StoredTrip, reader?: number): TripSharing {
  const token = shareToken ?? shared?.token ?? null;
  const address = token && `/public_trips/${token}`;
  return {
    is_public: !!shareToken,
    share_token: token,
    shareable_url: address,
    social_share_url: address && `${address}/social_share`,
    short_token: shared?.code ?? null,
    likes_count: shared?.likedBy.length ?? 0,
    views_count: shared?.views ?? 0,
    liked_by_current_user: reader !== undefined && !!shared?.likedBy.includes(reader),
  };
}

/**
 * Twelve random bytes give a token of 16 characters, four give a code of 8 hex digits.
 */
const newLink = (): SharedTrip => ({
  token: randomBytes(12).toString('base64url'),
  code: randomBytes(4).toString('hex'),
  likedBy: [],
  views: 0,
});

/** Opens the trip to everyone who has its link, or closes it to them. */
export const setPublic = (backend: Backend, trip: StoredTrip, isPublic: boolean): StoredTrip =>
  trip.shared || isPublic
    ? tripsOf(backend).putShared(trip, trip.shared ?? newLink(), isPublic)
    : trip;
