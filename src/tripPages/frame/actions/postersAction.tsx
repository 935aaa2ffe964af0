import { hasCompletedSummaryImages } from '@/art/posters/finishedPosters';
import { openPosters } from '@/art/posters/openPosters';
import { posterDoorTexts } from '@/art/posters/posterDoorTexts';
import { lateView } from '@/core/ui/lateView';
import { isOwnersPage } from '@/trips/isOwnersPage';

import type { Action, ActionPage, ActionSheetProps } from './action.types';

const TripSummaryViewer = lateView(() =>
  import('@/art/posters/TripSummaryViewer').then((file) => file.TripSummaryViewer),
);

/** A day shows its own, the trip those of the whole. */
const shownOn = ({ trip, day }: ActionPage) => (day ?? trip)?.trip_summary_images;

const look = {
  icon: 'image',
  label: () => posterDoorTexts.t('trip_summary_generator.page_title'),
} as const;

/** Makes posters of the trip, or of the day that is open. */
export const postersAction = {
  ...look,
  key: 'posters',
  when: (page) => isOwnersPage(page) && !page.isCutOff,
  press: ({ trip, day }) => trip && openPosters(trip, day?.id),
} satisfies Action<ActionPage>;

const Viewer = ({ page, visible, onClose }: ActionSheetProps<ActionPage>) => (
  <TripSummaryViewer
    visible={visible}
    onClose={onClose}
    summaryImages={shownOn(page)}
    tripName={page.trip?.name ?? ''}
    tripUrl={page.trip?.shareable_url}
  />
);

/** Shows the posters that somebody else has made. */
export const seePostersAction = {
  ...look,
  key: 'see-posters',
  when: (page) => !isOwnersPage(page) && hasCompletedSummaryImages(shownOn(page)),
  Sheet: Viewer,
} satisfies Action<ActionPage>;
