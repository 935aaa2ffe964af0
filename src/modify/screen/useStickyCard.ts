import { useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { NUVI_BAR_HEIGHT } from '../assistant/NuviBar';

/** The bar makes the page shorter, which must not make it go at once. */
const SLACK = NUVI_BAR_HEIGHT + 24;

/** Whether the assistant's card is scrolled away, so that a bar speaks for it. */
export function useStickyCard() {
  const [card, setCard] = useState({ top: 0, bottom: Infinity });
  const [isAway, setAway] = useState(false);
  return {
    isAway,
    top: card.top,
    onCardLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
      setCard({ top: layout.y, bottom: layout.y + layout.height }),
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const { y } = nativeEvent.contentOffset;
      setAway((away) => (away ? y >= card.bottom - SLACK : y > card.bottom));
    },
  };
}
