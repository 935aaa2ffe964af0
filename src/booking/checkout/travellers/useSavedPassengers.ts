import { useCallback, useEffect, useState } from 'react';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { latest } from '@/core/tools/latest';
import type { FlightPassenger, SavedPassenger } from '@/records/booking';

interface Answer<T> {
  passengers?: T[];
  passenger?: T;
}

const succeeds = (change: Promise<unknown>): Promise<boolean> =>
  change.then(
    () => true,
    () => false,
  );

/** The newest in place of the one that it was before. */
const withSaved = (list: SavedPassenger[], saved: SavedPassenger): SavedPassenger[] =>
  [...list.filter(({ id }) => id !== saved.id), saved].sort((a, b) =>
    a.given_name.localeCompare(b.given_name),
  );

/** Those whom the traveller has booked for before. Without them a form is filled in by hand. */
export function useSavedPassengers() {
  const [savedPassengers, setSaved] = useState<SavedPassenger[]>([]);
  const [loading, setLoading] = useState(true);
  const [loads] = useState(() => latest());

  const refresh = useCallback((): Promise<void> => {
    const isCurrent = loads.begin();
    const show = (answer: Answer<SavedPassenger> | null) => {
      if (!isCurrent()) return;
      setSaved(answer?.passengers ?? []);
      setLoading(false);
    };
    return apiFetchJSON<Answer<SavedPassenger> | null>('/saved_passengers').then(show, () =>
      show(null),
    );
  }, [loads]);

  useEffect(() => {
    void refresh();
    return loads.cancel;
  }, [refresh, loads]);

  return {
    savedPassengers,
    loading,
    refresh,
    save: (passenger: FlightPassenger): Promise<boolean> =>
      succeeds(
        apiFetchJSON<Answer<SavedPassenger> | null>('/saved_passengers', {
          method: 'POST',
          body: JSON.stringify({ passenger }),
        }).then((answer) => {
          const saved = answer?.passenger;
          if (saved) setSaved((list) => withSaved(list, saved));
        }),
      ),
    remove: (id: number): Promise<boolean> =>
      succeeds(
        apiFetchJSON(apiPath`/saved_passengers/${id}`, { method: 'DELETE' }).then(() =>
          setSaved((list) => list.filter((one) => one.id !== id)),
        ),
      ),
  };
}
