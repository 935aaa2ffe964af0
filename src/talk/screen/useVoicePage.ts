/*
 * Decides when the page scrolls to its end and when it only marks something as unseen. The
 * conversation calls `showLatest` through the hands given to it here; that scrolls and switches on
 * `follows`, after which each growth of the content scrolls again while the traveller is still at
 * the end. A trip check that lands below the turns, or a toggle of the turns, switches following
 * off.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import type { ScrollView, TextInput, View } from 'react-native';

import { useStore } from '@/core/tools/useStore';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { useJumpToLatest } from '@/core/ui/useJumpToLatest';
import { shownTripCheck } from '@/saving/check/shownTripCheck';

import { placeAmongTurns } from './latestTurn';
import type { ShownConversation } from './useConversation';

/** The page that holds the turns, and the way to the newest. */
export function useVoicePage(talk: ShownConversation, obscuredBottom: number) {
  const { conversation, history, isOpen, audio } = talk;
  const scroll = useRef<ScrollView>(null);
  const turns = useRef<View>(null);
  const field = useRef<TextInput>(null);
  const tripCheck = useStore(shownTripCheck);
  const hasTurns = history.entries.length > 0 || audio.answerPart !== null || !!tripCheck.notice;
  const jump = useJumpToLatest({
    scroll,
    anchor: turns,
    enabled: isOpen && hasTurns,
    obscuredBottom,
  });

  const { scrollEvents, isAtLatest, markUnseen, dismiss, awaitLatest } = jump;

  /** The newest turn grows while it is looked at: an answer is written, a card loads. */
  const follows = useRef(false);
  useEffect(() => {
    conversation.use({
      focusField: () => field.current?.focus(),
      awaitLatest,
      // With `isSeen` false, as when the traveller returns to the screen and a turn is owed, the
      // position isn't asked about and the jump isn't animated.
      showLatest(isSeen) {
        // Who reads or reaches for something further up isn't torn away.
        if (isSeen && !isAtLatest()) return markUnseen();
        follows.current = true;
        dismiss();
        scroll.current?.scrollToEnd({ animated: isSeen });
      },
    });
  }, [conversation, dismiss, awaitLatest, isAtLatest, markUnseen]);
  const follow = () => {
    if (follows.current && isAtLatest()) scroll.current?.scrollToEnd({ animated: false });
  };
  const onContentSizeChange = (width: number, height: number) => {
    // The jump hook's own handler is called here because the returned `scrollEvents` replace it
    // with this one.
    scrollEvents.onContentSizeChange(width, height);
    follow();
  };
  // Runs the current `follow` without being a dependency, so the effect repeats only when the
  // covered height changes, which can hide the end of the page without any growth.
  const afterCover = useEffectEvent(follow);
  useEffect(() => afterCover(), [obscuredBottom]);

  const { notice, isNew, isWanted } = tripCheck;
  // The first entry is compared as the newest turn. With that turn at 100 000, a check created at
  // 150 000 sorts at 90 000, above it, and one created at 170 000 sorts at 110 000, below it. An
  // empty history counts as 0.
  const isBelow = !!notice && placeAmongTurns(notice) >= (history.entries[0]?.timestamp ?? 0);
  useEffect(() => {
    if (isNew || isWanted) conversation.show(true);
    // A check that is wanted opens the turns but leaves following alone, and so does one that
    // sorts above the newest turn.
    if (!isNew || isWanted || !isBelow) return;
    // Whoever looks at an older answer isn't torn away.
    follows.current = false;
    markUnseen();
  }, [conversation, markUnseen, isNew, isWanted, isBelow]);

  return {
    scroll,
    turns,
    field,
    jump,
    scrollEvents: { ...scrollEvents, onContentSizeChange },
    hasTurns,
    toggleTurns(): void {
      // Otherwise the growth caused by opening the turns could pull the page to its end, away from
      // the anchor revealed below.
      follows.current = false;
      conversation.show(!isOpen);
      // `isOpen` is still the value of this render, so this branch is the one that opens the
      // turns.
      if (!isOpen)
        revealAnchorSoon(
          () => turns.current,
          () => scroll.current,
        );
    },
  };
}
