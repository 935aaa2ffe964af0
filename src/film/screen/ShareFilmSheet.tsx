import { useLoaded } from '@/core/client/useLoaded';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { DayItinerary, Trip } from '@/records/trip';
import { ShareTripSheet } from '@/sharing/ShareTripSheet';
import { socialShareLink } from '@/sharing/social/socialShareLink';
import { filmPageOf } from '@/sharing/tripLink';

import { filmLink } from '../video/filmLink';

interface Props {
  trip: Trip;
  /** Null shares the film of the whole trip. */
  day: DayItinerary | null;
  avatarStyle: string | null;
  isOwner: boolean;
  visible: boolean;
  onClose: () => void;
}

/** Whoever opens the link sees the film that plays here. */
export function ShareFilmSheet({ trip, day, avatarStyle, ...sheet }: Props) {
  const { isOwner, visible } = sheet;
  const { online } = useNetworkState();
  const ofTrip = filmPageOf(trip);
  const dayId = isOwner ? day?.id : undefined;
  const isAsked = visible && trip.is_public !== false && !!dayId;
  const open = () => socialShareLink(trip.id, dayId);
  const { data: ofDay } = useLoaded(isAsked ? open : null, [trip.id, dayId]);
  const link = (dayId && ofDay) || ofTrip;
  const shared = {
    ...trip,
    shareable_url: (link && filmLink(link, avatarStyle)) || trip.shareable_url,
  };
  // Without a network the link of the whole trip has to do.
  const isWaiting = !!dayId && ofDay === undefined && online;
  return (
    <ShareTripSheet
      trip={isWaiting ? { ...shared, shareable_url: null, share_token: null } : shared}
      {...sheet}
    />
  );
}
