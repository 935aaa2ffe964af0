import { commonTexts } from '@/core/texts/commonTexts';
import { lateView } from '@/core/ui/lateView';
import { tripLinkOf } from '@/sharing/tripLink';

import type { TripPage } from '../tripPage.types';
import type { Action } from './action.types';

const ShareTripSheet = lateView(() =>
  import('@/sharing/ShareTripSheet').then((file) => file.ShareTripSheet),
);
const WatchOverMeSection = lateView(() =>
  import('@/safety/watch/WatchOverMeSection').then((file) => file.WatchOverMeSection),
);

type SheetProps = { page: TripPage; visible: boolean; onClose: () => void };

const Sheet = ({ page: { trip, isOwner }, ...sheet }: SheetProps) =>
  trip && (
    <ShareTripSheet trip={trip} isOwner={isOwner} {...sheet}>
      {isOwner && <WatchOverMeSection trip={trip} />}
    </ShareTripSheet>
  );

/** Shares the trip, on its page and on those of its days. */
export const shareAction = {
  key: 'share',
  icon: 'share',
  tutorialTarget: 'tripShare',
  // One's own gets its link when it is first shared.
  when: ({ trip, isOwner, isCutOff }) => !!trip && ((isOwner && !isCutOff) || !!tripLinkOf(trip)),
  label: () => commonTexts.t('common.share'),
  Sheet,
} satisfies Action<TripPage>;
