/*
 * Lists the watched prices of a trip in a sheet that is opened from the menu. The row gives the
 * page to the sheet, which takes the trip from it.
 */
import { LateTripTrackingsSheet } from '@/tracking/trip/LateTripTrackingsSheet';
import { sheetTexts } from '@/tracking/sheet/sheetTexts';
import { isOwnersPage } from '@/trips/isOwnersPage';

import type { Action, ActionPage, ActionSheetProps } from './action.types';

/**
 * Draws nothing while the page has no trip, so the sheet itself can count on one.
 */
const WatchesSheet = ({ page, visible, onClose }: ActionSheetProps<ActionPage>) =>
  page.trip && <LateTripTrackingsSheet trip={page.trip} visible={visible} onClose={onClose} />;

/** The prices that are watched for the trip, and more of them. */
export const watchesAction = {
  key: 'watches',
  icon: 'bell',
  when: (page, host) => host === 'menu' && isOwnersPage(page) && !page.offline,
  label: () => sheetTexts.t('trip_trackings.title'),
  Sheet: WatchesSheet,
} satisfies Action<ActionPage>;
