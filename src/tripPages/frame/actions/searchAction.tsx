/*
 * Opens the sheet for adding an item, with its search filled in from the page. The whole-trip
 * search, the one for a stay and the trip or day to add to are derived from `page` at each render,
 * so they follow the day that is shown.
 */
import { lateView } from '@/core/ui/lateView';
import type { AddItemSheetProps } from '@/search/tab/AddItemSheet';
import { isOwnersPage } from '@/trips/isOwnersPage';

import { frameTexts } from '../frameTexts';
import type { TripPage } from '../tripPage.types';
import { type SearchedPage, staySearch, tripSearch } from '../tripSearch';
import type { Action } from './action.types';

export const LateAddItemSheet = lateView<AddItemSheetProps>(() =>
  import('@/search/tab/AddItemSheet').then((file) => file.AddItemSheet),
);

type SheetProps = Pick<AddItemSheetProps, 'visible' | 'onClose' | 'onReopen'> & {
  page: SearchedPage;
};

/**
 * What is left of the props, `onReopen` among them, goes through untouched. On the page of a whole
 * trip `dayId` is undefined; without a trip `forTrip` is, too.
 */
const SearchSheet = ({ page, ...sheet }: SheetProps) => (
  <LateAddItemSheet
    {...sheet}
    address={tripSearch(page)}
    stay={staySearch(page)}
    forTrip={page.trip ? { tripId: page.trip.id, dayId: page.day?.id } : undefined}
  />
);

/** Looks for what the trip still lacks, on its page and on those of its days. */
export const searchAction = {
  key: 'search',
  icon: 'search',
  when: (page) => isOwnersPage(page) && !page.isCutOff,
  label: () => frameTexts.t('sharing.add_item'),
  Sheet: SearchSheet,
} satisfies Action<TripPage>;
