import { useEffect, useRef, useState } from 'react';

import { clock } from '@/platform/clock';

/** True from the start and from each `wake` on, until nothing happens for a while. */
export function useAwake(ms: number) {
  const [awake, setAwake] = useState(true);
  const cancel = useRef(() => {});
  useEffect(() => {
    cancel.current = clock.after(ms, () => setAwake(false));
    return () => cancel.current();
  }, [ms]);
  const wake = () => {
    cancel.current();
    cancel.current = clock.after(ms, () => setAwake(false));
    setAwake(true);
  };
  return { awake, wake };
}
