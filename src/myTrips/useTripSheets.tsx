import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import type { Trip, TripListItem } from '@/records/trip';
import { LateTripTrackingsSheet } from '@/tracking/trip/LateTripTrackingsSheet';

import type { TripActionHost } from './actions/tripActions';
import type { BasicsSheet } from '@/modify/basics/useTripBasicsEditor';
import { useOpening } from '@/core/ui/useOpening';
import { ownTrip } from './ownTrip';

const TripActionsSheet = lateView(() =>
  import('./actions/TripActionsSheet').then((file) => file.TripActionsSheet),
);
const TripBasicsSheets = lateView(() =>
  import('@/modify/basics/useTripBasicsEditor').then((file) => file.TripBasicsSheets),
);
const SavedCopySheet = lateView(() =>
  import('./actions/SavedCopySheet').then((file) => file.SavedCopySheet),
);

const ShareTripSheet = lateView(() =>
  import('@/sharing/ShareTripSheet').then((file) => file.ShareTripSheet),
);
const WatchOverMeSection = lateView(() =>
  import('@/safety/watch/WatchOverMeSection').then((file) => file.WatchOverMeSection),
);

export type TripSheet = BasicsSheet | 'actions' | 'offline' | 'share' | 'trackings';

type Props = {
  trips: readonly TripListItem[];
  host: Omit<TripActionHost, 'showSavedCopy' | 'share' | 'showTrackings'>;
  onTripUpdate: (tripId: number, changed: Trip) => void;
};

/** The sheets of all cards. Only one is open at a time, and each loads when it is first needed. */
export function useTripSheets({ trips, host, onTripUpdate }: Props) {
  const { shown, open, count, show, close } = useOpening<{ id: number; sheet: TripSheet }>();
  const showSheet = ({ id }: TripListItem, sheet: TripSheet) => show({ id, sheet });
  const trip = trips.find(({ id }) => id === shown?.id);
  const sheet = shown?.sheet;
  const sheets = trip && (
    <>
      {sheet === 'actions' && (
        <TripActionsSheet
          trip={trip}
          visible={open}
          onClose={close}
          host={{
            ...host,
            showSavedCopy: (one) => showSheet(one, 'offline'),
            share: (one) => showSheet(one, 'share'),
            showTrackings: (one) => showSheet(one, 'trackings'),
          }}
        />
      )}
      {sheet === 'share' && (
        <ShareTripSheet key={count} trip={trip} isOwner visible={open} onClose={close}>
          {!trip.is_watched && <WatchOverMeSection trip={ownTrip(trip)} />}
        </ShareTripSheet>
      )}
      {sheet === 'trackings' && (
        <LateTripTrackingsSheet
          key={count}
          trip={trip}
          visible={open}
          onClose={close}
          onTrackingsChanged={(chips) =>
            onTripUpdate(trip.id, {
              id: trip.id,
              price_trackings: chips.map((chip) => ({ ...chip })),
            })
          }
        />
      )}
      {sheet === 'offline' && <SavedCopySheet key={count} trip={trip} />}
      {(sheet === 'dates' || sheet === 'travelers') && (
        <TripBasicsSheets
          key={count}
          trip={trip}
          open={open ? sheet : null}
          onClose={close}
          onTripUpdate={onTripUpdate}
          onReplanStarted={(id) => pushOnce(`/user-trip/${id}`)}
        />
      )}
    </>
  );
  return { showSheet, sheets };
}
