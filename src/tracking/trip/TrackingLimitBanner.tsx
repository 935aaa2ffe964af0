import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { useTexts } from '@/core/texts/useTexts';

import { tripTrackingTexts } from './tripTrackingTexts';

/** The account has no room for all the prices of a trip. */
export function TrackingLimitBanner() {
  const t = useTexts(tripTrackingTexts);
  return <SignInPrompt text={t('trip_trackings.limit_reached')} reason="track_price" />;
}
