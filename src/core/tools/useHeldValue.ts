import { useState } from 'react';

interface Held<T, K> {
  shown: T;
  /** What was shown until the last new key. */
  previous?: T;
  releasedKey: K;
}

/** Keeps to a value while a newer one is on its way. A new key lets the newer one in. */
export function useHeldValue<T, K>(value: T, hold: boolean, key: K): Held<T, K> {
  const [held, setHeld] = useState<Held<T, K>>({ shown: value, releasedKey: key });
  let next = held;
  if (key !== held.releasedKey) next = { shown: value, previous: held.shown, releasedKey: key };
  else if (!hold && value !== held.shown) next = { ...held, shown: value };
  if (next !== held) setHeld(next);
  return next;
}
