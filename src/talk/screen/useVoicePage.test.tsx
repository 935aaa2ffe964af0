/*
 * Checks whether the page goes on following its end after a trip check arrives, which depends on
 * where the check sorts among the turns.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ScrollView } from 'react-native';

import { shownTripCheck } from '@/saving/check/shownTripCheck';
import type { ReadinessNotice } from '@/saving/ready/readinessNotices';

import type { ConversationHands } from './conversation.types';
import type { ShownConversation } from './useConversation';
import { useVoicePage } from './useVoicePage';

// The only turn has timestamp 1, and a check is placed 60 000 ms before its creation. Created at
// 5000 it sorts at -55 000, above the turn, so following goes on and the last growth scrolls a
// third time. Created at 120 000 it sorts at 60 000, below the turn, so following ends and the
// count stays at 2.
test.each([
  ['above a new answer, which stays in sight', 5000, 3],
  ['below an older one, from which nobody is torn away', 120_000, 2],
])('a trip check comes in %s', async (_, laterMs, scrolls) => {
  const hands = {} as ConversationHands;
  const scrollToEnd = jest.fn();
  const conversation = {
    use: (given: Partial<ConversationHands>) => void Object.assign(hands, given),
    show: jest.fn(),
  };
  const history = { entries: [{ timestamp: 1 }] };
  const talk = { conversation, history, isOpen: true, audio: {} };
  const { result } = await renderHook(() => useVoicePage(talk as unknown as ShownConversation, 0));
  result.current.scroll.current = {
    scrollToEnd,
    getInnerViewRef: () => null,
  } as unknown as ScrollView;
  const grow = (height: number) => result.current.scrollEvents.onContentSizeChange(360, height);

  hands.showLatest(true);
  grow(900);
  // One scroll comes from `showLatest`, the other from the growth to 900 that is followed.
  expect(scrollToEnd).toHaveBeenCalledTimes(2);
  const notice = { createdAt: laterMs } as ReadinessNotice;
  await act(async () => shownTripCheck.setState({ isNew: true, notice }));
  grow(1300);
  expect(scrollToEnd).toHaveBeenCalledTimes(scrolls);
});
