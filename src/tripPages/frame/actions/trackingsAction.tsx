/*
 * Puts the price trackings of a trip into its menu and opens them in a sheet. The action decides
 * where the row appears, and the sheet gets its trip from the page.
 */
import { LateTripTrackingsSheet } from '@/tracking/trip/LateTripTrackingsSheet';
import { sheetTexts } from '@/tracking/sheet/sheetTexts';
import { isOwnersPage } from '@/trips/isOwnersPage';

import type { Action, ActionPage, ActionSheetProps } from './action.types';

const TrackingsSheet = ({ page, visible, onClose }: ActionSheetProps<ActionPage>) =>
  page.trip && <LateTripTrackingsSheet trip={page.trip} visible={visible} onClose={onClose} />;

/** The prices that are tracked for the trip, and more of them. */
export const trackingsAction = {
  key: 'trackings',
  icon: 'bell',
  // The pill has no row for this: `host` must be `menu`, the page the owner's, and the backend
  // within reach.
  when: (page, host) => host === 'menu' && isOwnersPage(page) && !page.isCutOff,
  label: () => sheetTexts.t('trip_trackings.title'),
  Sheet: TrackingsSheet,
} satisfies Action<ActionPage>;
