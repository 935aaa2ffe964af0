import { dialog } from '@/core/ui/dialog';
import { commonTexts } from '@/core/texts/commonTexts';

import { callForHelp } from './reachOut';
import { sosTexts } from './sosTexts';
import { watchNews, type WatchNews } from './watchNews';

const { t } = sosTexts;

function warn(title: string, message: string): void {
  dialog.ask({
    title,
    message,
    buttons: [
      { text: t('sharing.sos_call_emergency'), onPress: () => void callForHelp() },
      { text: commonTexts.t('common.close'), style: 'cancel' },
    ],
  });
}

/** What became of a call for help, for somebody who has left its sheet. */
export function sayWhatBecame(state: WatchNews['state'], watchers?: number | null): void {
  if (watchNews.listenerCount()) return;
  if (state === 'refused') warn(t('sharing.sos'), t('sharing.sos_failed'));
  else if (watchers === 0) warn(t('sharing.sos_unheard_title'), t('sharing.sos_unheard'));
  else dialog.notice(t('sharing.sos_sent'));
}

/** Their session has ended, and nobody else may send it. */
export const sayItWaitsForSignIn = (): void =>
  warn(t('sharing.sos_pending_title'), t('sharing.sos_signed_out'));
