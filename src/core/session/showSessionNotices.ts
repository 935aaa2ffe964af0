import { dialog } from '../ui/dialog';
import { router } from '../ui/router';
import { shownPath, shownSince } from '../ui/shownPath';

import { session } from './session';
import { sessionTexts } from './sessionTexts';
import { signInForLimitRoute } from './tiers';

/** The kinds of pages that have led to the sign-in, and of the one behind it. */
const refused = new Set<string>();

/** Shows what the session has to say. The app's start calls it once. */
export const showSessionNotices = (): (() => void) =>
  session.onNotice((notice) => {
    const { t } = sessionTexts;
    if (notice.kind === 'accountRequired') {
      // A page that asks by itself, and is refused each time, would never be seen.
      const [, page] = shownPath().split('/');
      if (refused.has(page) && notice.pressedAt <= shownSince()) return;
      refused.add(page).add('profile');
      router.navigate(signInForLimitRoute());
    } else if (notice.kind === 'guestTripsWaiting')
      dialog.notice(t('profile.guest_trips_waiting_title'), notice.message);
    else if (notice.kind === 'expired')
      dialog.notice(t('auth.session_expired_title'), t('auth.session_expired_message'));
  });
