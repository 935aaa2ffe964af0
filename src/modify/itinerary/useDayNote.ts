import { useState } from 'react';

import type { DayNotes } from './itineraryPreview.types';

/** The note that is being written: one at a time. What was typed for another day waits there. */
export function useDayNote(notes: DayNotes | undefined) {
  const [day, setDay] = useState<number | null>(null);
  const [typed, setTyped] = useState(notes?.typed ?? {});

  function put(next: typeof typed): void {
    setTyped(next);
    notes?.onType?.(next);
  }

  function close(): void {
    if (day === null) return;
    const { [day]: _dropped, ...others } = typed;
    put(others);
    setDay(null);
  }

  return {
    day,
    text: day === null ? '' : (typed[day] ?? notes?.queued[day] ?? ''),
    write(words: string): void {
      if (day !== null) put({ ...typed, [day]: words });
    },
    open: setDay,
    close,
    submit(words: string): void {
      if (day !== null) notes?.add(day, words);
      close();
    },
  };
}

export type DayNote = ReturnType<typeof useDayNote>;
