import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { useLoaded } from './useLoaded';

/** The same as `useLoaded`, looked up again each time the screen comes back to the front. */
export function useFresh<T, K>(load: (key: K) => Promise<T>, key: K) {
  const loaded = useLoaded(load, key);
  const present = useRef(loaded.refresh);
  useEffect(() => void (present.current = loaded.refresh));
  const wasLeft = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasLeft.current) void present.current();
      return () => void (wasLeft.current = true);
    }, []),
  );
  return loaded;
}
