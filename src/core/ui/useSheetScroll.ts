import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';

import { clock } from '@/platform/clock/clock';
import { focusedField, raiseKeyboard } from '@/platform/screen/keyboard';

import { revealFocusedFieldSoon } from './revealInScroll';
import { SHEET_MS } from './sheetTime';

/** The content of a sheet, which scrolls when it is taller than the sheet. */
export function useSheetScroll() {
  const ref = useRef<ScrollView>(null);
  const cancelReveal = useRef(() => {});
  const [room, setRoom] = useState({ frame: 0, content: 0 });
  const [typing, setTyping] = useState(false);
  const fits = room.content <= room.frame + 1;
  const opened = useEffectEvent(() => {
    if (typing) raiseKeyboard();
  });
  useEffect(() => clock.after(SHEET_MS, () => opened()), []);

  function onLayout({ nativeEvent }: LayoutChangeEvent): void {
    setRoom((now) => ({ ...now, frame: nativeEvent.layout.height }));
    // The keyboard takes its room when the field has the focus already.
    cancelReveal.current();
    if (typing) cancelReveal.current = revealFocusedFieldSoon(focusedField(), () => ref.current);
  }

  return {
    /** A drag over it is meant for the content itself, or for the text that is being written. */
    takesDrags: !fits || typing,
    scrollProps: {
      ref,
      scrollEnabled: !fits,
      onLayout,
      onContentSizeChange: (_: number, content: number) => setRoom((now) => ({ ...now, content })),
      onFocus: () => setTyping(!!focusedField()),
      onBlur: () => setTyping(false),
    },
  };
}
