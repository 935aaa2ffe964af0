import { lazy, Suspense, useState } from 'react';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { useAIConsent } from '@/core/session/useAIConsent';
import { pushOnce } from '@/core/ui/pushOnce';
import { tripPath } from '@/trips/tripPath';

import type { NewTripEntry } from './newTripEntries';

const ImportSheet = lazy(() =>
  import('../plan/import/ImportSheet').then((file) => ({ default: file.ImportSheet })),
);

/** Where the ways to a new trip lead. */
export function useNewTrip() {
  const consent = useAIConsent();
  const [sheet, setSheet] = useState<'unopened' | 'open' | 'closed'>('unopened');

  /** The sheet stays until the trip is planned, and shows what fails on the way. */
  async function importTrip(begin: () => Promise<ImportAnswer>): Promise<void> {
    const { trip_id } = await begin();
    const { user_trip_preference: copy, trip_data } = await tripApi.pollTripStatus(trip_id);
    setSheet('closed');
    pushOnce(tripPath(copy ?? trip_data ?? { id: trip_id }));
  }

  function choose({ way }: NewTripEntry): void {
    if (way === 'plan') return void pushOnce('/plan');
    const open = () => setSheet('open');
    if (consent.requireConsent(open)) open();
  }

  const sheets = (
    <>
      <ConsentSheet consent={consent} />
      {sheet !== 'unopened' && (
        <Suspense fallback={null}>
          <ImportSheet
            visible={sheet === 'open'}
            onClose={() => setSheet('closed')}
            onImport={importTrip}
          />
        </Suspense>
      )}
    </>
  );
  return { choose, sheets };
}
