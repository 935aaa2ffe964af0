/*
 * Puts the given text in a banner and adds a button that opens the sign-in with the reason and the
 * callback. The text stays when the button is left out, for a user whose limits signing in would
 * not lift.
 */
import type { SignInReason } from '@/core/session/signInReasons';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';

import { openSignIn } from './openSignIn';

/**
 * Without a `reason` the sign-in is opened for "account_required".
 */
type Props = { text: string; reason?: SignInReason; onSuccess?: () => void };

/** Says that a limit is reached, and offers to sign in where an account may lift it. */
export function SignInPrompt({ text, reason = 'account_required', onSuccess }: Props) {
  const t = useTexts(commonTexts);
  const { user } = useAuth();
  return (
    <Banner text={text}>
      {canSignInToLiftLimits(user) && (
        <Button
          small
          icon="user"
          title={t('common.sign_in')}
          onPress={() => openSignIn({ reason, onSuccess })}
        />
      )}
    </Banner>
  );
}
