import { act, renderHook } from '@testing-library/react-native';
import type { ScrollView } from 'react-native';

import { shownTripCheck } from '@/saving/check/shownTripCheck';

import type { ConversationHands } from './conversation.types';
import type { ShownConversation } from './useConversation';
import { useVoicePage } from './useVoicePage';

test('the newest turn is followed while it grows, and stays when a trip check comes in below', async () => {
  const hands = {} as ConversationHands;
  const scrollToEnd = jest.fn();
  const conversation = {
    use: (given: Partial<ConversationHands>) => void Object.assign(hands, given),
    show: jest.fn(),
  };
  const talk = { conversation, history: { entries: [{}] }, isOpen: true, audio: {} };
  const { result } = await renderHook(() => useVoicePage(talk as unknown as ShownConversation, 0));
  result.current.scroll.current = {
    scrollToEnd,
    getInnerViewRef: () => null,
  } as unknown as ScrollView;
  const grow = (height: number) => result.current.scrollEvents.onContentSizeChange(360, height);

  hands.showLatest(true);
  grow(900);
  expect(scrollToEnd).toHaveBeenCalledTimes(2);
  await act(async () => shownTripCheck.setState({ isNew: true }));
  grow(1300);
  expect(scrollToEnd).toHaveBeenCalledTimes(2);
});
