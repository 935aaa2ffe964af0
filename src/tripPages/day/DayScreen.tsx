import { useAuth } from '@/core/session/useAuth';

import { DaySkeleton } from './DaySkeleton';
import { DayView, type DayViewProps } from './DayView';

/** A day of a trip, on a screen or in a column beside a list. */
export function DayScreen({ address, ...props }: DayViewProps) {
  const { user, isLoading } = useAuth();
  if (isLoading) return <DaySkeleton />;
  const { dayId, trip } = address;
  return (
    <DayView
      key={`${dayId}-${user?.id}`}
      // The link of an own day names its traveller, also to a phone that nobody is signed in on.
      address={{ ...address, trip: { ...trip, userId: user && (trip.userId ?? user.id) } }}
      {...props}
    />
  );
}
