import { series } from './series';
import type { StoredValue } from './stored';

interface Kept<T> {
  /** Takes in what was stored, beside what has come since the app was started. */
  join: (stored: T | null) => void;
  /** What is to be stored. */
  current: () => T;
}

/**
 * Carries a service's state from one start of the app to the next. It may change before it was read:
 * nothing is stored until a read has succeeded, which would write over all that was kept.
 */
export function keepStored<T>(stored: StoredValue<T>, { join, current }: Kept<T>) {
  const inTurn = series();
  let isRead = false;

  async function read(): Promise<void> {
    if (isRead) return;
    const before = await stored.get();
    isRead = true;
    join(before);
  }

  return {
    load: (): Promise<void> => inTurn(read),
    save: (): Promise<void> =>
      inTurn(async () => {
        await read();
        await stored.set(current());
      }),
  };
}
