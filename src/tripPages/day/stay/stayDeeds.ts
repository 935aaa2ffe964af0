import type { StayAction, StayActionId } from '@/itinerary/stayView';
import { openPlaceSheet } from '@/trips/edits/placeSheet';

import type { DayPage } from '../day.types';

interface Night {
  page: Pick<DayPage, 'day' | 'canEdit' | 'isCutOff' | 'select'>;
  /** The stop where one sleeps, or -1. */
  stopIndex: number;
  openOptions: () => void;
  findHotels: () => void;
  trackPrice: () => void;
}

interface Deed {
  when: (night: Night) => boolean;
  run: (night: Night) => void;
}

export const setHotel = (dayId: number, hotelQuery?: string): void =>
  openPlaceSheet(dayId, { kind: 'new', mode: 'hotel', hotelQuery });

const ownHotel: Deed = {
  when: ({ page }) => page.canEdit,
  run: ({ page }) => setHotel(page.day.id),
};

/** What a press does, by action. An action without a row isn't offered. */
const deeds: Partial<Record<StayActionId, Deed>> = {
  add_my_hotel: ownHotel,
  find_hotels_here: {
    when: ({ page }) => !page.isCutOff,
    run: ({ findHotels }) => findHotels(),
  },
  change: ownHotel,
  use_my_own_hotel: ownHotel,
  // They lead to the search for hotels.
  other_options: {
    when: ({ page }) => page.canEdit && !page.isCutOff,
    run: ({ openOptions }) => openOptions(),
  },
  track_price: {
    when: ({ page }) => page.canEdit && !page.isCutOff,
    run: ({ trackPrice }) => trackPrice(),
  },
  view_booking: {
    when: ({ page, stopIndex }) => page.canEdit && stopIndex >= 0,
    run: ({ page, stopIndex }) =>
      page.select({ indices: [stopIndex], stops: [page.day.destinations![stopIndex]] }),
  },
};

/** What this traveller can do about the night now. */
export const stayDeedsFor = (actions: readonly StayAction[], night: Night) =>
  actions.flatMap((action) => {
    const deed = deeds[action.id];
    return deed?.when(night) ? [{ ...action, run: () => deed.run(night) }] : [];
  });
