import { mapPositionOf } from '@/trips/facts/position';
import { isOwnersPage } from '@/trips/isOwnersPage';

import { LateAddItemSheet } from '../../frame/actions/searchAction';
import { staySearch } from '../../frame/tripSearch';
import type { DayPage } from '../day.types';

type Props = {
  page: DayPage;
  /** Where the night is to be spent. */
  area: string | null | undefined;
  visible: boolean;
  onClose: () => void;
};

/** Looks for hotels where the day ends, for the nights that are spent there. */
export function HotelSearch({ page, area, visible, onClose }: Props) {
  const { day, trip } = page;
  const { location_for_sleep: bed } = day;
  // A day may end in another town than the one with most of its stops.
  const town = area
    ? { destination: area, ...mapPositionOf(typeof bed === 'object' ? bed : null) }
    : undefined;
  return (
    <LateAddItemSheet
      visible={visible}
      onClose={onClose}
      category="hotels"
      forTrip={trip && isOwnersPage(page) ? { tripId: trip.id, dayId: day.id } : undefined}
      address={staySearch(page, town)}
    />
  );
}
