import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { useTexts } from '@/core/texts/useTexts';

import type { Overview } from '../overview.types';

/** The account has no room for this trip. */
export function SaveLimitBanner({ page: { trip } }: { page: Overview }) {
  const t = useTexts(signInReasonTexts);
  return (
    <SignInPrompt text={trip.upgrade_message || t('signInReason.save_trip')} reason="save_trip" />
  );
}
