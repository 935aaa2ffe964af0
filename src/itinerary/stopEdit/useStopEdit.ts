import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';

import type { StopEditRequest } from './stopEdit';
import { type StopEditCalls, stopEditDriver, type StopEditState } from './stopEditDriver';

/** The assistant's change of a stop, for the page of its day. */
export interface StopEditHandle {
  state: StopEditState;
  busy: boolean;
  /** The page must not say by itself that the day is being rewritten. */
  suppressOverlay: boolean;
  /** False: another change is still at work. */
  start: (request: StopEditRequest) => boolean;
}

/** Lives as long as the page. */
export function useStopEdit(createCalls: () => StopEditCalls): StopEditHandle {
  const [driver] = useState(() => stopEditDriver(createCalls()));
  const state = useStore(driver.store);
  useEffect(() => driver.stop, [driver]);
  return {
    state,
    busy: state.run?.phase === 'working',
    suppressOverlay: !!state.run || state.quiet,
    start: driver.start,
  };
}
