import { useNavigation } from 'expo-router';
import { useRef, useState } from 'react';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { sameUser } from '@/core/session/sameUser';
import { useAIConsent } from '@/core/session/useAIConsent';
import { commonTexts } from '@/core/texts/commonTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { dialog } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { tripPath } from '@/trips/facts/tripPath';

import type { NewTripEntry } from './newTripEntries';

const ImportSheet = lateView(() =>
  import('@/plan/import/ImportSheet').then((file) => file.ImportSheet),
);

async function importedTrip(begin: () => Promise<ImportAnswer>) {
  const { trip_id } = await begin();
  const { user_trip_preference: copy, trip_data } = await tripApi.pollTripStatus(trip_id);
  return copy ?? trip_data ?? { id: trip_id };
}

async function tellFailure(error: unknown): Promise<void> {
  const { importFailureText } = await import('@/plan/import/importFailure');
  dialog.notice(commonTexts.t('common.error'), importFailureText(error, getCurrentLocale()));
}

/** Where the ways to a new trip lead. */
export function useNewTrip() {
  const consent = useAIConsent();
  const navigation = useNavigation();
  const [sheet, setSheet] = useState<'unopened' | 'open' | 'closed'>('unopened');
  const [importing, setImporting] = useState(false);
  /** An import ends long after it began, when its sheet may be closed, or open for another trip. */
  const opening = useRef<object | null>(null);
  const show = (open: boolean) => {
    opening.current = open ? {} : null;
    setSheet(open ? 'open' : 'closed');
  };

  /** The sheet stays until the trip is planned, and shows what fails on the way. */
  async function importTrip(begin: () => Promise<ImportAnswer>): Promise<void> {
    const isHere = sameUser();
    const own = opening.current;
    setImporting(true);
    try {
      const trip = await importedTrip(begin);
      if (opening.current === own) show(false);
      // Who has gone on to another screen finds the trip in the list.
      if (isHere() && navigation.isFocused()) pushOnce(tripPath(trip));
    } catch (error) {
      setImporting(false);
      if (opening.current === own) throw error;
      if (isHere()) await tellFailure(error);
    }
    setImporting(false);
  }

  function choose({ way }: NewTripEntry): void {
    if (way === 'plan') return void pushOnce('/plan');
    if (way === 'explore') return void pushOnce('/');
    const open = () => show(true);
    if (consent.requireConsent(open)) open();
  }

  const sheets = (
    <>
      <ConsentSheet consent={consent} />
      {sheet !== 'unopened' && (
        <ImportSheet visible={sheet === 'open'} onClose={() => show(false)} onImport={importTrip} />
      )}
    </>
  );
  return {
    choose,
    sheets,
    /** A trip is on its way, and no sheet says so. */
    waiting: importing && sheet !== 'open',
  };
}
