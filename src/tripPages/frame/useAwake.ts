import { useEffect, useRef, useState } from 'react';

import { clock } from '@/platform/clock/clock';

const STAYS_AWAKE_MS = 3000;

/** True from the start and from each `wake` on, until nothing happens for a while. */
export function useAwake() {
  const [awake, setAwake] = useState(true);
  const cancel = useRef(() => {});
  useEffect(() => {
    cancel.current = clock.after(STAYS_AWAKE_MS, () => setAwake(false));
    return () => cancel.current();
  }, []);
  const wake = () => {
    cancel.current();
    cancel.current = clock.after(STAYS_AWAKE_MS, () => setAwake(false));
    setAwake(true);
  };
  return { awake, wake };
}
