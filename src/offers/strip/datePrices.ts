import { useEffect, useState } from 'react';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { poll } from '@/core/tools/poll';
import type { DatePriceEntry, DatePrices } from '@/records/flightOffer';

export const POLL_MS = 2500;
export const MOST_POLLS = 18;

export interface KnownPrices {
  /** Null until the first answer. */
  dates: DatePriceEntry[] | null;
  /** Nobody asks any longer for what is pending. */
  gaveUp: boolean;
}

/** Asks until all dates have their price, and tells each time what is known. */
export function followDatePrices(path: string, tell: (known: KnownPrices) => void): () => void {
  let dates: DatePriceEntry[] | null = null;
  let isOver = false;
  let endPolls = () => {};

  // Answers may overtake each other: after the complete one nothing more is taken.
  async function ask(): Promise<boolean> {
    const answer = await apiFetchJSON<DatePrices | null>(path);
    if (isOver || !answer) return isOver;
    dates = answer.dates;
    isOver = answer.complete;
    tell({ dates, gaveUp: false });
    return isOver;
  }
  const keepAsking = () => {
    const options = {
      pollFn: ask,
      shouldStop: (isComplete: boolean) => isComplete,
      maxAttempts: MOST_POLLS,
      onError: () => undefined,
      onMaxAttempts: () => tell({ dates, gaveUp: true }),
    };
    if (!isOver)
      endPolls = poll(
        POLL_MS,
        () => options,
        () => undefined,
      );
  };
  ask().then(keepAsking, keepAsking);
  return () => {
    isOver = true;
    endPolls();
  };
}

/** The last prices stay until those of a new search are there, so that nothing flickers. */
export function useDatePrices(path: string | null): KnownPrices {
  const [known, setKnown] = useState<KnownPrices>({ dates: null, gaveUp: false });
  useEffect(() => (path ? followDatePrices(path, setKnown) : undefined), [path]);
  return known;
}
