import { openSignIn } from '@/account/signIn/openSignIn';
import { ensureAccount } from '@/account/signIn/useEnsureAccount';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import type { PriceTracking } from '@/records/priceTracking';

import { priceTrackings } from './priceTrackings';
import type { NewTracking } from './trackingCalls';
import { trackingFor } from './trackingFor';
import { trackTexts } from './trackTexts';

/** Hears of the tracking, also when the traveller had to sign in first. */
type OnTracked = (tracking: PriceTracking) => void;

const isGuest = () => canSignInToLiftLimits(session.store.getState().user);

/** Signs in, and goes on with what the traveller wanted. */
const signInToTrack = (wish: NewTracking, onTracked?: OnTracked) =>
  openSignIn({
    reason: 'track_price',
    allowGuest: false,
    onSuccess: () => void trackPrice(wish, onTracked),
  });

function sayLimit(
  message: string | undefined,
  wish: NewTracking,
  onTracked: OnTracked | undefined,
): void {
  dialog.ask({
    title: trackTexts.t('flight_tracking.limit_title'),
    message,
    buttons: isGuest()
      ? [
          { text: commonTexts.t('common.cancel'), style: 'cancel' },
          { text: commonTexts.t('common.sign_in'), onPress: () => signInToTrack(wish, onTracked) },
        ]
      : undefined,
  });
}

/** Tracks a price from now on, and says how that went. Guests can't track cruises. */
export async function trackPrice(wish: NewTracking, onTracked?: OnTracked): Promise<void> {
  if (wish.kind === 'cruise' && isGuest()) return signInToTrack(wish, onTracked);
  if (!(await ensureAccount())) return;
  try {
    // They may have just signed in, or pressed before, and the answer was lost.
    await priceTrackings.load();
    const known = trackingFor(priceTrackings.store.getState().trackings, wish);
    const tracking = known ?? (await priceTrackings.track(wish));
    onTracked?.(tracking);
    dialog.notice(
      trackTexts.t(`${wish.kind}_tracking.now_tracking`),
      trackTexts.t('flight_tracking.now_tracking_body'),
    );
  } catch (error) {
    const { data, message } = failureOf(error);
    if (data.upgrade_required) sayLimit(message ?? undefined, wish, onTracked);
    else dialog.notice(trackTexts.t('flight_tracking.track_failed'), getNetworkErrorMessage(error));
  }
}
