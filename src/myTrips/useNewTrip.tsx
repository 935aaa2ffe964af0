import { useNavigation } from 'expo-router';
import { useState } from 'react';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { openSignIn } from '@/account/signIn/openSignIn';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useAIConsent } from '@/core/session/useAIConsent';
import { commonTexts } from '@/core/texts/commonTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { carry } from '@/core/ui/carry';
import { dialog } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { startImport } from '@/plan/import/startImport';
import { importFailureOf } from '@/plan/plannerFailure';
import { tripsInPlanning } from '@/plan/tripsInPlanning';
import { tripPath } from '@/trips/facts/tripPath';
import { whenPlanned } from '@/trips/open/tripStatus';

import type { NewTripEntry } from './newTripEntries';

const ImportSheet = lateView(() =>
  import('@/plan/import/ImportSheet').then((file) => file.ImportSheet),
);

/** The way on: an account where it lifts the limit, else the form with the same text. */
async function tellFailure(error: unknown, given: string): Promise<void> {
  const { importFailureText } = await import('@/plan/import/importFailure');
  const { t } = commonTexts;
  const isLimit = importFailureOf(error).kind === 'upgrade_required';
  const wayOn =
    isLimit && canSignInToLiftLimits(session.store.getState().user)
      ? { text: t('common.sign_in'), onPress: () => openSignIn({ reason: 'account_required' }) }
      : {
          text: t('common.retry'),
          onPress: () => void pushOnce(`/plan?shared=${carry(given)}`),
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
  const [sheet, setSheet] = useState<'unopened' | 'open' | 'closed'>('unopened');

  /** The list shows the trip while it is planned, also when this view has gone with the empty list. */
  async function openWhenPlanned(id: number, given: string): Promise<void> {
    const isHere = sameUser();
    try {
      const { user_trip_preference: copy, trip_data: trip } = await whenPlanned(id);
      // Who has gone on to another screen finds the trip in the list.
      if (isHere() && navigation.isFocused())
        pushOnce(tripPath(copy ?? trip ?? { id, type: 'trip' }));
    } catch (error) {
      if (isHere()) await tellFailure(error, given);
    }
  }

  /** The sheet shows why an import could not begin. */
  async function importTrip(begin: () => Promise<ImportAnswer>, given: string): Promise<void> {
    const isHere = sameUser();
    const id = await startImport(begin);
    if (!isHere()) return;
    setSheet('closed');
    tripsInPlanning.follow({ id, name: null });
    void openWhenPlanned(id, given);
  }

  function openImport(): void {
    const open = () => setSheet('open');
    if (consent.requireConsent(open)) open();
  }

  const sheets = (
    <>
      <ConsentSheet consent={consent} />
      {sheet !== 'unopened' && (
        <ImportSheet
          visible={sheet === 'open'}
          onClose={() => setSheet('closed')}
          onImport={importTrip}
        />
      )}
    </>
  );
  return { choose: ({ run }: NewTripEntry) => run({ openImport }), sheets };
}
