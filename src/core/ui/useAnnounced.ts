import { useEffect } from 'react';

import { announce } from '@/platform/reader/announce';

/** Has what somebody waits for read out once it is there, wherever the reader is by then. */
export function useAnnounced(text: string | null | undefined | false): void {
  useEffect(() => {
    if (text) announce(text);
  }, [text]);
}
