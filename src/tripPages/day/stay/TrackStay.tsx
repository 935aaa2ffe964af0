import { lateView } from '@/core/ui/lateView';
import { partyOf, USUAL_HOTEL_AGE } from '@/offers/fields/party';
import type { AddPriceWatchSheetProps } from '@/tracking/add/AddPriceWatchSheet';
import { mapPositionOf } from '@/trips/facts/position';

import { staySearch } from '../../frame/tripSearch';
import type { DayPage } from '../day.types';

const LateSheet = lateView<AddPriceWatchSheetProps>(() =>
  import('@/tracking/add/AddPriceWatchSheet').then((file) => file.AddPriceWatchSheet),
);

type Props = {
  page: DayPage;
  /** The hotel where the day ends. */
  hotelName: string;
  visible: boolean;
  onClose: () => void;
};

/** Tracks what the hotel of a night costs, for all nights that are spent there. */
export function TrackStay({ page, hotelName, visible, onClose }: Props) {
  const { location_for_sleep: bed } = page.day;
  const { no_of_adults: adults, no_of_kids: kids, children_ages: ages } = page.trip ?? {};
  const { destination = hotelName, checkInDate = '', checkOutDate = '' } = staySearch(page);
  return (
    <LateSheet
      visible={visible}
      initialKind="hotel"
      onClose={onClose}
      initialHotel={{
        city: destination,
        hotelName,
        checkin: checkInDate,
        checkout: checkOutDate,
        ...mapPositionOf(typeof bed === 'object' ? bed : null),
        party: partyOf(adults || 2, kids, ages, USUAL_HOTEL_AGE),
      }}
    />
  );
}
