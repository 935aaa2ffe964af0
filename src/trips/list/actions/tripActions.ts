import type { IconName } from '@/core/ui/Icon';
import type { TripListItem } from '@/records/trip';

import type { cardTexts } from '../card/cardTexts';

/** What the screen offers to the actions of its trips. */
export interface TripActionHost {
  duplicate: (trip: TripListItem) => void;
  duplicating: boolean;
  remove: (trip: TripListItem) => void;
  showSavedCopy: (trip: TripListItem) => void;
}

export interface TripAction {
  key: string;
  /** "end" stands apart, below all others. */
  group: 'trip' | 'share' | 'private' | 'end';
  icon: IconName;
  /** The offline copy's says how far that is. */
  label: keyof typeof cardTexts.rows | 'offline copy';
  isDanger?: boolean;
  isBusy?: (host: TripActionHost) => boolean;
  /** Runs when the sheet is closed. */
  run: (trip: TripListItem, host: TripActionHost) => void;
}

/** All that can be done with one of the traveller's own trips. A new feature joins with a row. */
export const tripActions: readonly TripAction[] = [
  {
    key: 'offline',
    group: 'trip',
    icon: 'cloud-download',
    label: 'offline copy',
    run: (trip, { showSavedCopy }) => showSavedCopy(trip),
  },
  {
    key: 'duplicate',
    group: 'share',
    icon: 'copy',
    label: 'my_trips.sheet_duplicate',
    isBusy: ({ duplicating }) => duplicating,
    run: (trip, { duplicate }) => duplicate(trip),
  },
  {
    key: 'delete',
    group: 'end',
    icon: 'trash',
    label: 'my_trips.delete_trip',
    isDanger: true,
    run: (trip, { remove }) => remove(trip),
  },
];
