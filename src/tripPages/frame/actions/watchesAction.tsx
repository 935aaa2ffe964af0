import { LateTripTrackingsSheet } from '@/tracking/trip/LateTripTrackingsSheet';
import { sheetTexts } from '@/tracking/sheet/sheetTexts';

import type { Action, ActionPage, ActionSheetProps } from './action.types';

const WatchesSheet = ({ page, visible, onClose }: ActionSheetProps<ActionPage>) =>
  page.trip && <LateTripTrackingsSheet trip={page.trip} visible={visible} onClose={onClose} />;

/** The prices that are watched for the trip, and more of them. */
export const watchesAction = {
  key: 'watches',
  icon: 'bell',
  when: ({ isOwner, offline, tripType }, host) =>
    isOwner && !offline && tripType === 'user_trip' && host === 'menu',
  label: () => sheetTexts.t('trip_trackings.title'),
  Sheet: WatchesSheet,
} satisfies Action<ActionPage>;
