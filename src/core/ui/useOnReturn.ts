import { useFocusEffect, useIsFocused } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { appState } from '@/platform/app/appState';

/** Tells that somebody looks at the screen again: another one lay over it, or the phone was away. */
export function useOnReturn(look: () => void): void {
  const present = useRef(look);
  useEffect(() => void (present.current = look));
  // A link opens screens that lie behind others from the start.
  const wasLeft = useRef(!useIsFocused());
  useFocusEffect(
    useCallback(() => {
      if (wasLeft.current) present.current();
      const forget = appState.onChange((isInFront) => void (isInFront && present.current()));
      return () => {
        forget();
        wasLeft.current = true;
      };
    }, []),
  );
}
