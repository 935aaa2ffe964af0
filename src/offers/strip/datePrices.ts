import { useEffect, useState } from 'react';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { isRefusal } from '@/core/outbox/sendingRules';
import { poll } from '@/core/tools/poll';
import type { DatePriceEntry } from '@/records/flightOffer';

import { type Amount, readAmount } from '../readAmount';

export const POLL_MS = 2500;
export const MOST_POLLS = 18;

export interface KnownPrices {
  /** Null until the first answer. */
  dates: DatePriceEntry[] | null;
  /** Nobody asks any longer for what is pending. */
  gaveUp: boolean;
}

interface Answer {
  dates?: (Omit<DatePriceEntry, 'price'> & { price?: Amount })[] | null;
  complete?: boolean;
}

/** What costs nothing is something whose price nobody knows. */
const readDates = ({ dates }: Answer): DatePriceEntry[] =>
  (dates ?? []).map(({ price, ...entry }) => ({ ...entry, price: readAmount(price) || undefined }));

/** Asks until all dates have their price, and tells each time what is known. */
export function followDatePrices(path: string, tell: (known: KnownPrices) => void): () => void {
  let dates: DatePriceEntry[] | null = null;
  let isOver = false;
  let gaveUp = false;
  let endPolls = () => {};

  // Answers may overtake each other: after the complete one nothing more is taken.
  async function ask(): Promise<boolean> {
    const answer = await apiFetchJSON<Answer | null>(path);
    if (isOver || !answer) return isOver;
    dates = readDates(answer);
    isOver = !!answer.complete;
    tell({ dates, gaveUp });
    return isOver;
  }
  function giveUp(): void {
    gaveUp = true;
    tell({ dates, gaveUp });
  }
  const keepAsking = () => {
    const options = {
      pollFn: ask,
      shouldStop: (isComplete: boolean) => isComplete,
      maxAttempts: MOST_POLLS,
      onError: () => undefined,
      onMaxAttempts: giveUp,
    };
    if (!isOver)
      endPolls = poll(
        POLL_MS,
        () => options,
        () => undefined,
      );
  };
  ask().then(keepAsking, (error: unknown) => {
    if (isRefusal(error) && !isOver) giveUp();
    else keepAsking();
  });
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
