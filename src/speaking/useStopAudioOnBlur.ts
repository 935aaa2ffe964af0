import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { appState } from '@/platform/app/appState';
import { ttsProvider } from './ttsProvider';

/** Nothing speaks on after its screen was left or covered, or the app is no longer in front. */
export function useStopAudioOnBlur(stop: () => Promise<void> = ttsProvider.stop): void {
  const present = useRef(stop);
  useEffect(() => void (present.current = stop));
  useFocusEffect(
    useCallback(() => {
      const end = () =>
        void present
          .current()
          .catch((error) => console.warn('[useStopAudioOnBlur] Stop error:', error));
      const forget = appState.onChange((isInFront) => void (isInFront || end()));
      return () => {
        forget();
        end();
      };
    }, []),
  );
}
