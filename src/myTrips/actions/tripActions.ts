import type { IconName } from '@/core/ui/Icon';
import { openModify } from '@/modify/openModify';
import type { TripListItem } from '@/records/trip';

import type { cardTexts } from '../card/cardTexts';

/** What the screen offers to the actions of its trips. */
export interface TripActionHost {
  duplicate: (trip: TripListItem) => void;
  duplicating: boolean;
  remove: (trip: TripListItem) => void;
  showSavedCopy: (trip: TripListItem) => void;
}

/** What the labels of the actions are made of. */
export interface TripActionWords {
  t: (key: keyof typeof cardTexts.rows) => string;
  /** How far the trip's copy on this phone is. */
  offlineCopy: string;
}

export interface TripAction {
  key: string;
  /** "end" stands apart, below all others. */
  group: 'trip' | 'share' | 'private' | 'end';
  icon: IconName;
  label: (words: TripActionWords) => string;
  isDanger?: boolean;
  isBusy?: (host: TripActionHost) => boolean;
  /** Runs when the sheet is closed. */
  run: (trip: TripListItem, host: TripActionHost) => void;
}

/** All that can be done with one of the traveller's own trips. A new feature joins with a row. */
export const tripActions: readonly TripAction[] = [
  {
    key: 'modify',
    group: 'trip',
    icon: 'edit',
    label: ({ t }) => t('my_trips.modify_trip'),
    run: ({ id }) => openModify(id),
  },
  {
    key: 'offline',
    group: 'trip',
    icon: 'cloud-download',
    label: ({ offlineCopy }) => offlineCopy,
    run: (trip, { showSavedCopy }) => showSavedCopy(trip),
  },
  {
    key: 'duplicate',
    group: 'share',
    icon: 'copy',
    label: ({ t }) => t('my_trips.sheet_duplicate'),
    isBusy: ({ duplicating }) => duplicating,
    run: (trip, { duplicate }) => duplicate(trip),
  },
  {
    key: 'delete',
    group: 'end',
    icon: 'trash',
    label: ({ t }) => t('my_trips.delete_trip'),
    isDanger: true,
    run: (trip, { remove }) => remove(trip),
  },
];
