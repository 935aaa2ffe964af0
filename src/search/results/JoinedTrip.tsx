import type { ReactNode } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { type DaysToJoin, daysToJoin } from '@/offers/joinDays';
import { isOwnTrip } from '@/trips/facts/tripKind';
import { allDaysOf } from '@/trips/facts/tripDays';
import { tripLoader } from '@/trips/open/tripLoader';
import { useOpenTrip } from '@/trips/open/useOpenTrip';

import type { ForTrip } from '../criteria/forTrip';

type Props = {
  forTrip: ForTrip | undefined;
  children: (joins: DaysToJoin | undefined) => ReactNode;
};

/** Follows the trip that something is searched for, so that what is found can join it. */
export const JoinedTrip = ({ forTrip, children }: Props) =>
  forTrip ? <OwnTrip forTrip={forTrip}>{children}</OwnTrip> : children(undefined);

function OwnTrip({ forTrip: { tripId, dayId }, children }: Props & { forTrip: ForTrip }) {
  const { user } = useAuth();
  const address = { id: tripId, type: 'user_trip', userId: user?.id } as const;
  const { state } = useOpenTrip(address, () => tripLoader(address), { looksAgain: false });
  const day = dayId ? allDaysOf(state.trip).find(({ id }) => id === dayId) : undefined;
  return children(isOwnTrip(state.trip, user?.id) ? daysToJoin(state, day) : undefined);
}
