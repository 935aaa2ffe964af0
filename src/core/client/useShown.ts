import { useEffect } from 'react';

import { endPresses } from './onePress';

/**
 * For a screen that shows what was made by `postOnce`: the same once more, an equal fare or another
 * "Yes", is one more. As long as its form still holds what was sent and had no answer, it is the same;
 * what is only being written is not: the list may come while somebody types.
 */
export function useShown(shown: unknown, isUnanswered = false): void {
  useEffect(() => {
    if (!isUnanswered) void endPresses(shown);
  }, [shown, isUnanswered]);
}
