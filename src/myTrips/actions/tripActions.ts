import { openPosters } from '@/art/posters/openPosters';
import { posterDoorTexts } from '@/art/posters/posterDoorTexts';
import type { IconName } from '@/core/ui/Icon';
import { openModify } from '@/modify/openModify';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import type { TripListItem } from '@/records/trip';
import { openExpenses } from '@/papers/expenses/openExpenses';
import { realCostTexts } from '@/papers/expenses/realCostTexts';
import { canBeWatched } from '@/safety/watch/canBeWatched';
import { checkInTexts } from '@/safety/watch/checkInTexts';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import { watchTexts } from '@/safety/watch/watchTexts';
import { copyTexts } from '@/sharing/copyTexts';
import { setTripPublic } from '@/sharing/setTripPublic';
import { tripLinkOf } from '@/sharing/tripLink';
import { sheetTexts } from '@/tracking/sheet/sheetTexts';

import type { cardTexts } from '../card/cardTexts';
import { ownTrip } from '../ownTrip';

/** What the screen offers to the actions of its trips. */
export interface TripActionHost {
  duplicate: (trip: TripListItem) => void;
  duplicating: boolean;
  remove: (trip: TripListItem) => void;
  showSavedCopy: (trip: TripListItem) => void;
  share: (trip: TripListItem) => void;
  showTrackings: (trip: TripListItem) => void;
}

/** What the labels of the actions are made of. */
interface TripActionWords {
  t: (key: keyof typeof cardTexts.rows) => string;
  /** How far the trip's copy on this phone is. */
  offlineCopy: string;
  /** Its traveller has called for help, and not said since that all is well. */
  isCallOpen: boolean;
}

export interface TripAction {
  key: string;
  /** "end" stands apart, below all others. */
  group: 'trip' | 'share' | 'private' | 'end';
  icon: IconName;
  label: (words: TripActionWords) => string;
  /** How it is now. */
  note?: (words: TripActionWords) => string | false;
  /** Without a network, what would only fail isn't offered. */
  when?: (trip: TripListItem, online: boolean) => boolean;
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
    key: 'posters',
    group: 'trip',
    icon: 'image',
    when: ({ is_watched }, online) => online && !is_watched,
    label: () => posterDoorTexts.t('trip_summary_generator.page_title'),
    run: ({ id }) => openPosters({ id }),
  },
  {
    key: 'offline',
    group: 'trip',
    icon: 'cloud-download',
    label: ({ offlineCopy }) => offlineCopy,
    run: (trip, { showSavedCopy }) => showSavedCopy(trip),
  },
  {
    key: 'expenses',
    group: 'private',
    icon: 'wallet',
    when: ({ is_watched }) => !is_watched,
    label: () => realCostTexts.t('trip_expenses.title'),
    run: openExpenses,
  },
  {
    key: 'trackings',
    group: 'private',
    icon: 'bell',
    when: ({ is_watched }, online) => online && !is_watched,
    label: () => sheetTexts.t('trip_trackings.title'),
    run: (trip, { showTrackings }) => showTrackings(trip),
  },
  {
    key: 'share',
    group: 'share',
    icon: 'share',
    when: (trip, online) => online || !!tripLinkOf(trip),
    label: ({ t }) => t('my_trips.sheet_share_link'),
    run: (trip, { share }) => share(trip),
  },
  {
    key: 'hide',
    group: 'share',
    icon: 'eye-off',
    when: ({ is_public }, online) => online && !!is_public,
    label: ({ t }) => t('my_trips.sheet_hide_from_explore'),
    note: ({ t }) => t('my_trips.sheet_public_now'),
    run: ({ id }) => void setTripPublic(id, false),
  },
  {
    key: 'show',
    group: 'share',
    icon: 'eye',
    when: ({ is_public }, online) => online && !is_public,
    label: ({ t }) => t('my_trips.sheet_show_on_explore'),
    note: ({ t }) => t('my_trips.sheet_hidden_now'),
    run: ({ id }) => void setTripPublic(id, true),
  },
  {
    key: 'watch-over-me',
    group: 'share',
    icon: 'shield',
    when: (trip) => !trip.is_watched && canBeWatched(ownTrip(trip)),
    label: () => watchTexts.t('sharing.watch_over_me'),
    note: ({ isCallOpen }) => isCallOpen && checkInTexts.t('sharing.sos_open'),
    run: (trip) => openWatchOverMe(ownTrip(trip)),
  },
  {
    key: 'duplicate',
    group: 'share',
    icon: 'copy',
    when: (_, online) => online,
    label: () => copyTexts.t('my_trips.sheet_duplicate'),
    isBusy: ({ duplicating }) => duplicating,
    run: (trip, { duplicate }) => duplicate(trip),
  },
  {
    key: 'documents',
    group: 'private',
    icon: 'passport',
    when: ({ is_watched }) => !is_watched,
    label: () => documentDoorTexts.t('trip_documents.title'),
    run: openDocuments,
  },
  {
    key: 'delete',
    group: 'end',
    icon: 'trash',
    when: (_, online) => online,
    label: ({ t }) => t('my_trips.delete_trip'),
    isDanger: true,
    run: (trip, { remove }) => remove(trip),
  },
];
