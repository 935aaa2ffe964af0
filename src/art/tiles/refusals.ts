import { headerTexts } from '@/account/header/headerTexts';
import { openSignIn } from '@/account/signIn/openSignIn';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import type { SignInReason } from '@/core/session/signInReasons';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits, signInForLimitRoute } from '@/core/session/tiers';
import { tierTexts } from '@/core/session/tierTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';

import type { PaintOutcome } from '../styles/studio';
import { styledImageTexts } from '../styles/styledImageTexts';
import { getMinimumTierForStyle } from '../styles/styleTiers';
import { tileTexts } from './tileTexts';

type ArtReason = Extract<SignInReason, 'styled_map' | 'styled_avatar'>;

const isGuest = () => canSignInToLiftLimits(session.store.getState().user);

/** Where a style can be had that the account doesn't have. `leave` makes room for it. */
export function leadToAccount(reason: ArtReason, leave: () => void): void {
  leave();
  if (isGuest()) openSignIn({ reason });
  else router.push(signInForLimitRoute(reason));
}

/** Says with which account a style comes. Guests need one first. */
export function tellLocked(style: string, reason: ArtReason, leave: () => void): void {
  if (isGuest()) return leadToAccount(reason, leave);
  const tier = getMinimumTierForStyle(style, reason === 'styled_map' ? 'map' : 'avatar');
  dialog.ask({
    title: tileTexts.t('styled_image.comes_with', { tier: tierTexts.t(`tier.${tier}`) }),
    buttons: [
      { text: commonTexts.t('common.close'), style: 'cancel' },
      { text: headerTexts.t('profile.title'), onPress: () => leadToAccount(reason, leave) },
    ],
  });
}

/** In the backend's words, but for what it says in the language of programs. */
function reasonOf(error: unknown): string {
  const reason = getNetworkErrorMessage(error, tileTexts.t('styled_image.not_painted'));
  return reason.includes('already exists') ? tileTexts.t('styled_image.already_painted') : reason;
}

/** Says why nothing is being painted, if so. `leave` makes room for the way to an account. */
export function tellRefusal(answer: PaintOutcome, reason: ArtReason, leave: () => void): void {
  const signIn = () => leadToAccount(reason, leave);
  if (answer.outcome === 'quota') {
    const title = styledImageTexts.t('styled_image.quota_exceeded', { limit: answer.limit });
    if (!isGuest()) return dialog.notice(title);
    dialog.ask({
      title,
      message: signInReasonTexts.t(`signInReason.${reason}`),
      buttons: [
        { text: commonTexts.t('common.close'), style: 'cancel' },
        { text: commonTexts.t('common.sign_in'), onPress: signIn },
      ],
    });
  }
  if (answer.outcome === 'tier' && isGuest()) signIn();
  else if ('error' in answer) dialog.notice(reasonOf(answer.error));
}
