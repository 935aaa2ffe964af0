/*
 * Opens the choice of transport for a day, and shows the day's present mode as its icon. It
 * belongs to days alone: without an open day that has an id, the action is absent.
 */
import { lateView } from '@/core/ui/lateView';
import type { TravelMode } from '@/records/trip';

import { TRANSPORT_ICONS } from '../transport/transportIcons';
import { transportTexts } from '../transport/transportTexts';
import type { Action, ActionPage, ActionSheetProps } from './action.types';

const DayTransportSheet = lateView(() =>
  import('../transport/DayTransportSheet').then((file) => file.DayTransportSheet),
);

const Sheet = ({ page: { trip, day }, visible, onClose }: ActionSheetProps<ActionPage>) =>
  trip && day && <DayTransportSheet trip={trip} day={day} visible={visible} onClose={onClose} />;

/** How one gets around on the day. */
export const transportAction = {
  key: 'transport',
  // The cast lets a missing or unlisted mode be looked up as well; the lookup then gives undefined
  // and the car stands in.
  icon: ({ day }) => TRANSPORT_ICONS[day?.transportation_mode as TravelMode] ?? 'car',
  // The id is needed because the choice is saved under the day's own address.
  when: ({ isOwner, isCutOff, day }) => isOwner && !isCutOff && !!day?.id,
  label: () => transportTexts.t('transport.sheet.open_button'),
  Sheet,
} satisfies Action<ActionPage>;
