import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { appState } from '@/platform/app/appState';

/** Tells that the screen was left or covered by another, or that the app is no longer in front. */
export function useOnLeaving(leave: (what: 'screen' | 'app') => void): void {
  const present = useRef(leave);
  useEffect(() => void (present.current = leave));
  useFocusEffect(
    useCallback(() => {
      const forget = appState.onChange((isInFront) => void (isInFront || present.current('app')));
      return () => {
        forget();
        present.current('screen');
      };
    }, []),
  );
}
