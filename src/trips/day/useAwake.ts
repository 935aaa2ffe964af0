import { useEffect, useState } from 'react';

import { clock } from '@/core/tools/clock';

/** True from the start and from each `wake` on, until nothing happens for a while. */
export function useAwake(ms: number) {
  const [times, setTimes] = useState(0);
  const [asleep, setAsleep] = useState(-1);
  useEffect(() => clock.after(ms, () => setAsleep(times)), [ms, times]);
  return { awake: asleep !== times, wake: () => setTimes((count) => count + 1) };
}
