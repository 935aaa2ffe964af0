import { useNavigation } from 'expo-router';
import { useState } from 'react';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { openSignIn } from '@/account/signIn/openSignIn';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useAIConsent } from '@/core/session/useAIConsent';
import { commonTexts } from '@/core/texts/commonTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { carry } from '@/core/ui/carry';
import { dialog } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { plannerFailureOf } from '@/plan/plannerFailure';
import { openPlannedTrip } from '@/plan/run/openPlannedTrip';
import { planTrip } from '@/plan/run/planTrip';
import { importTrip } from '@/plan/run/requests';

import type { NewTripEntry } from './newTripEntries';

const ImportSheet = lateView(() =>
  import('@/plan/import/ImportSheet').then((file) => file.ImportSheet),
);

/** The way on: an account where it lifts the limit, else the form with the same text. */
async function tellFailure(error: unknown, given: string): Promise<void> {
  const { importFailureText } = await import('@/plan/import/importFailure');
  const { t } = commonTexts;
  const isLimit = plannerFailureOf(error).kind === 'upgrade_required';
  const wayOn =
    isLimit && canSignInToLiftLimits(session.store.getState().user)
      ? { text: t('common.sign_in'), onPress: () => openSignIn({ reason: 'account_required' }) }
      : {
          text: t('common.retry'),
          onPress: () => void pushOnce(`/plan?retry=${carry(given)}`),
        };
  dialog.ask({
    title: t('common.error'),
    message: importFailureText(error, getCurrentLocale()),
    buttons: [{ text: t('common.cancel'), style: 'cancel' }, wayOn],
  });
}

/** Where the ways to a new trip lead. */
export function useNewTrip() {
  const consent = useAIConsent();
  const navigation = useNavigation();
  const [isImporting, setImporting] = useState(false);

  /**
   * The sheet shows why an import could not begin. The list shows the trip while it is planned, also
   * when this view has gone with the empty list.
   */
  const onImport = (begin: () => Promise<ImportAnswer>, given: string): Promise<void> =>
    planTrip(() => importTrip(begin), {
      onTaken: () => setImporting(false),
      // Who has gone on to another screen finds the trip in the list.
      onReady: (ready) => openPlannedTrip(ready, navigation.isFocused()),
      onFailed: (error) => void tellFailure(error, given),
    });

  function openImport(): void {
    const open = () => setImporting(true);
    if (consent.requireConsent(open)) open();
  }

  const sheets = (
    <>
      <ConsentSheet consent={consent} />
      <ImportSheet
        visible={isImporting}
        onClose={() => setImporting(false)}
        onImport={onImport}
        consent={consent}
      />
    </>
  );
  return { choose: ({ run }: NewTripEntry) => run({ openImport }), sheets };
}
