import { useEffect, useRef } from 'react';

import { clock } from '@/platform/clock/clock';

/** Another sheet, dialog or screen may open only when the sheet before it has slid away. */
export const SHEET_DISMISS_MS = 320;

/**
 * Runs what was chosen in a sheet when that has closed. A second press meanwhile takes the place of
 * the first, and nothing runs once the view is gone.
 */
export function useAfterSheet(): (run: () => void) => void {
  const cancel = useRef(() => {});
  useEffect(() => () => cancel.current(), []);
  return (run) => {
    cancel.current();
    cancel.current = clock.after(SHEET_DISMISS_MS, run);
  };
}
