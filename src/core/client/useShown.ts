import { useEffect } from 'react';

import { endPresses } from './onePress';

/**
 * For a screen that shows what was made by `postOnce`: the same once more, an equal fare or another
 * "Yes", is one more. As long as its form still holds what had no answer (`isWriting`), it is the same.
 */
export function useShown(shown: unknown, isWriting = false): void {
  useEffect(() => {
    if (!isWriting) void endPresses(shown);
  }, [shown, isWriting]);
}
