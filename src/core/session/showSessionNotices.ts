import { dialog } from '../ui/dialog';
import { router } from '../ui/router';

import { session } from './session';
import { sessionTexts } from './sessionTexts';
import { signInForLimitRoute } from './tiers';

/** Shows what the session has to say. The app's start calls it once. */
export const showSessionNotices = (): (() => void) =>
  session.onNotice((notice) => {
    const { t } = sessionTexts;
    if (notice.kind === 'accountRequired') router.navigate(signInForLimitRoute());
    else if (notice.kind === 'guestTripsWaiting')
      dialog.notice(t('profile.guest_trips_waiting_title'), notice.message);
    else if (notice.kind === 'expired')
      dialog.notice(t('auth.session_expired_title'), t('auth.session_expired_message'));
  });
