import type { ComponentProps } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { checkInTexts } from './checkInTexts';
import { callForHelp, textSomebody } from './reachOut';
import { sosTexts } from './sosTexts';
import type { Fix } from './watchEvent';
import type { WatchNews } from './watchNews';

/**
 * A call can't be stored before the phone knows where it is. One that has arrived is open until its
 * traveller says that all is well.
 */
type State = WatchNews['state'] | 'locating' | 'open';

type Props = {
  state: State;
  watchers?: number | null;
  /** As far as the phone knows. */
  isUnwatched: boolean;
  isSignedOut: boolean;
  fix: Fix | null;
};

type Words = Pick<ComponentProps<typeof Banner>, 'kind' | 'title' | 'text'>;

/** What became of a call for help. The other ways to be heard stay, whatever it says. */
export function SosOutcome({ state, watchers, isUnwatched, isSignedOut, fix }: Props) {
  const t = useTexts(sosTexts, checkInTexts);
  const { online } = useNetworkState();
  const reason = online ? 'sharing.sos_trying' : 'sharing.sos_pending_body';
  const waits = isSignedOut ? 'sharing.sos_signed_out' : reason;
  const said: Record<State, Words | null> = {
    locating: { kind: 'info', text: t('sharing.check_in_locating') },
    raised: null,
    sending: { kind: 'info', text: t('sharing.sos_sending') },
    waiting: {
      kind: 'error',
      title: t('sharing.sos_pending_title'),
      text: t(isUnwatched ? 'sharing.sos_unheard' : waits),
    },
    sent:
      watchers === 0
        ? { kind: 'error', title: t('sharing.sos_unheard_title'), text: t('sharing.sos_unheard') }
        : { kind: 'success', text: t('sharing.sos_sent') },
    refused: { kind: 'error', text: t('sharing.sos_failed') },
    open: { kind: 'error', title: t('sharing.sos_open'), text: t('sharing.sos_open_body') },
  };
  const words = said[state];
  return (
    words && (
      <Banner {...words}>
        <Button
          small
          kind="danger"
          icon="phone"
          title={t('sharing.sos_call_emergency')}
          onPress={() => void callForHelp()}
        />
        <Button
          small
          kind="secondary"
          icon="message"
          title={t('sharing.sos_text_contact')}
          onPress={() => void textSomebody(fix)}
        />
      </Banner>
    )
  );
}
