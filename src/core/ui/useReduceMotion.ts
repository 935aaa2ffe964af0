import { useEffect, useState } from 'react';

import { reduceMotion } from '@/platform/reduceMotion';

export function useReduceMotion(): boolean {
  const [on, setOn] = useState(false);
  useEffect(() => {
    let here = true;
    reduceMotion.isOn().then(
      (answer) => here && setOn(answer),
      () => undefined,
    );
    const stop = reduceMotion.onChange(setOn);
    return () => {
      here = false;
      stop();
    };
  }, []);
  return on;
}
