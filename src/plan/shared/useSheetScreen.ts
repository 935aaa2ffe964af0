import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { router } from '@/core/ui/router';
import { SHEET_DISMISS_MS } from '@/core/ui/useAfterSheet';
import { clock } from '@/platform/clock/clock';

export const leaveSheet = () => router.backOr('/');

/** For a screen that is a sheet over whatever was open before it. */
export function useSheetScreen() {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const [closed, setClosed] = useState(false);
  const isOpen = useRef(true);
  useEffect(() => {
    if (closed) return clock.after(SHEET_DISMISS_MS, leaveSheet);
  }, [closed]);
  return {
    /** It gives way to a screen that opens over it, and is there again afterwards. */
    visible: isFocused && !closed,
    isShown: (): boolean => isOpen.current && navigation.isFocused(),
    close(): void {
      if (!navigation.isFocused()) return;
      isOpen.current = false;
      setClosed(true);
    },
  };
}
