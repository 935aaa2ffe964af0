import { dialog } from '@/core/ui/dialog';
import { SHEET_MS } from '@/core/ui/sheetTime';
import { commonTexts } from '@/core/texts/commonTexts';
import { clock } from '@/platform/clock/clock';

import { callForHelp, textSomebody } from './reachOut';
import { sosTexts } from './sosTexts';
import type { Fix } from './watchEvent';
import { watchNews, type WatchNews } from './watchNews';

const { t } = sosTexts;

/** The other ways to be heard stand below whatever there is to say. */
function say(fix: Fix | null, title: string, message?: string): void {
  dialog.ask({
    title,
    message,
    buttons: [
      {
        text: t('sharing.sos_call_emergency'),
        style: 'destructive',
        onPress: () => void callForHelp(),
      },
      { text: t('sharing.sos_text_contact'), onPress: () => void textSomebody(fix) },
      { text: commonTexts.t('common.close'), style: 'cancel' },
    ],
  });
}

/** What became of a call for help, for somebody who has left its sheet. */
export function sayWhatBecame(
  fix: Fix | null,
  state: WatchNews['state'],
  watchers?: number | null,
): void {
  // A sheet that is sliding away still listens, and nobody reads it any more.
  if (watchNews.listenerCount()) clock.after(SHEET_MS, () => sayUnlessShown(fix, state, watchers));
  else sayUnlessShown(fix, state, watchers);
}

function sayUnlessShown(
  fix: Fix | null,
  state: WatchNews['state'],
  watchers?: number | null,
): void {
  if (watchNews.listenerCount()) return;
  if (state === 'refused') say(fix, t('sharing.sos_failed'));
  else if (watchers === 0) say(fix, t('sharing.sos_unheard_title'), t('sharing.sos_unheard'));
  else say(fix, t('sharing.sos_sent'));
}

/** Their session has ended, and nobody else may send it. */
export const sayItWaitsForSignIn = (fix: Fix): void =>
  say(fix, t('sharing.sos_pending_title'), t('sharing.sos_signed_out'));
