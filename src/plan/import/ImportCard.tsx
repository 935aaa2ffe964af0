import { useEffect, useEffectEvent, useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import type { ImportAnswer } from '@/core/client/tripApiService';
import type { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';
import { lateView } from '@/core/ui/lateView';
import { carriedValue } from '@/core/ui/carry';
import { router } from '@/core/ui/router';
import { SHEET_MS } from '@/core/ui/sheetTime';

import { OptionCard } from '../OptionCard';
import { planTexts } from '../planTexts';

const ImportSheet = lateView(() => import('./ImportSheet').then((file) => file.ImportSheet));

type Props = {
  consent: ReturnType<typeof useAIConsent>;
  disabled: boolean;
  /** The last import became no trip: the form opens with it again. */
  failed: boolean;
  onImport: (begin: () => Promise<ImportAnswer>) => Promise<void>;
  /** The key of what an import from elsewhere could make no trip of: the form opens with it, once. */
  retry?: string;
};

/** Makes a trip of what the traveller has from elsewhere: after signing in and the AI consent. */
export function ImportCard({ consent, disabled, failed, onImport, retry }: Props) {
  const t = useTexts(planTexts);
  const { user } = useAuth();
  const [isOpen, setOpen] = useState(false);
  const [signedIn, setSignedIn] = useState(false);
  const [given, setGiven] = useState<string>();
  const [sent, setSent] = useState<string>();

  function open(): void {
    const show = () => setOpen(true);
    if (consent.requireConsent(show)) show();
  }

  function begin(text?: string): void {
    setGiven(text);
    if (user) open();
    else openSignIn({ reason: 'import_trip', onSuccess: () => setSignedIn(true) });
  }

  const takeRetry = useEffectEvent(() => {
    const text = carriedValue<string>(retry);
    router.setParams({ retry: undefined });
    if (text !== undefined) begin(text);
  });
  useEffect(() => {
    if (retry) return clock.after(0, takeRetry);
  }, [retry]);

  // The consent must be that of the traveller who has just signed in, and one sheet follows another.
  const goesOn = signedIn && !!user && !consent.isLoading;
  const goOn = useEffectEvent(() => {
    setSignedIn(false);
    open();
  });
  useEffect(() => {
    if (goesOn) return clock.after(SHEET_MS, goOn);
  }, [goesOn]);

  return (
    <>
      <OptionCard
        icon="link"
        title={t('trip.have_trip_title')}
        subtitle={t('trip.have_trip_subtitle')}
        disabled={disabled}
        onPress={() => begin(failed ? sent : undefined)}
      />
      <ImportSheet
        key={given}
        given={given}
        visible={isOpen}
        onClose={() => setOpen(false)}
        consent={consent}
        onImport={async (start, what) => {
          await onImport(start);
          setSent(what);
          setOpen(false);
        }}
      />
    </>
  );
}
