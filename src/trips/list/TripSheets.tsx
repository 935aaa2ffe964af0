import { lazy, Suspense, useState } from 'react';

import { pushOnce } from '@/core/ui/pushOnce';
import type { Trip, TripListItem } from '@/records/trip';

import type { TripActionHost } from './actions/tripActions';
import type { BasicsSheet } from './basics/useTripBasicsEditor';

const TripActionsSheet = lazy(() =>
  import('./actions/TripActionsSheet').then((file) => ({ default: file.TripActionsSheet })),
);
const TripBasicsSheets = lazy(() =>
  import('./basics/useTripBasicsEditor').then((file) => ({ default: file.TripBasicsSheets })),
);

export type TripSheet = BasicsSheet | 'actions';

type Props = {
  trips: readonly TripListItem[];
  host: TripActionHost;
  onTripUpdate: (tripId: number, changed: Trip) => void;
};

/** The sheets of all cards. Only one is open at a time, and each loads when it is first needed. */
export function useTripSheets({ trips, host, onTripUpdate }: Props) {
  const [shown, setShown] = useState<{ id: number; sheet: TripSheet; open: boolean } | null>(null);
  const trip = shown && trips.find(({ id }) => id === shown.id);
  const close = () => setShown((now) => now && { ...now, open: false });
  return {
    show: ({ id }: TripListItem, sheet: TripSheet) => setShown({ id, sheet, open: true }),
    sheets: trip && (
      <Suspense fallback={null}>
        {shown.sheet === 'actions' ? (
          <TripActionsSheet trip={trip} visible={shown.open} onClose={close} host={host} />
        ) : (
          <TripBasicsSheets
            trip={trip}
            open={shown.open ? shown.sheet : null}
            onClose={close}
            onTripUpdate={onTripUpdate}
            onReplanStarted={(id) => pushOnce(`/user-trip/${id}`)}
          />
        )}
      </Suspense>
    ),
  };
}
