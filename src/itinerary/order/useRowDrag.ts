import { type RefObject, useEffect, useRef, useState } from 'react';
import type { ScrollView, View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useTabClearance } from '@/core/ui/useLayout';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { clock } from '@/platform/clock/clock';
import type { Room } from '@/trips/facts/roomToMove';

import { placeNear } from './rowSlots';
import { keepInSight, type ListPage, scrollAtEnds } from './rowScroll';

const GLIDE_MS = 220;

/** Once the row has come to where it belongs. */
const showSoon = (row: RefObject<View | null>, page: ListPage): void =>
  void clock.after(GLIDE_MS, () => keepInSight(row.current, page));

interface Options {
  /** The row's place in the order. */
  at: number;
  /** How far below its own place in the layout the row stands, by its place in the order. */
  slots: readonly number[];
  room: Room | null;
  scroll: RefObject<ScrollView | null>;
  onMove: (to: number) => void;
}

/** Lets a row follow the finger that holds it, and else glide to where the order puts it. */
export function useRowDrag({ at, slots, room, scroll, onMove }: Options) {
  const still = useReduceMotion();
  const covered = useTabClearance();
  const row = useRef<View>(null);
  const [isHeld, setHeld] = useState(false);
  const rest = slots[at];
  const top = useSharedValue(rest);
  const begin = useSharedValue(0);
  const moved = useSharedValue(0);
  const scrolled = useSharedValue(0);
  const finger = useSharedValue(0);
  /** It can't go further that way, however far the finger does. */
  const isAtEnd = useSharedValue(false);

  const drag = Gesture.Pan()
    .maxPointers(1)
    // Before the page takes the finger for its own.
    .minDistance(1)
    .onStart(({ absoluteY }) => {
      begin.set(top.get());
      moved.set(0);
      scrolled.set(0);
      finger.set(absoluteY);
      scheduleOnRN(setHeld, true);
    })
    .onUpdate(({ translationY, absoluteY }) => {
      moved.set(translationY);
      finger.set(absoluteY);
    })
    .onEnd(() => scheduleOnRN(setHeld, false));

  useAnimatedReaction(
    () => (isHeld ? begin.get() + moved.get() + scrolled.get() : null),
    (wanted) => {
      if (wanted === null || !room) return;
      const next = Math.max(slots[room.from], Math.min(slots[room.to], wanted));
      top.set(next);
      isAtEnd.set(next !== wanted);
      const place = placeNear(next, slots, room);
      if (place !== at) scheduleOnRN(onMove, place);
    },
  );
  useEffect(() => {
    if (!isHeld) top.set(still ? rest : withTiming(rest, { duration: GLIDE_MS }));
  }, [isHeld, rest, still, top]);
  useEffect(() => {
    if (!isHeld) return;
    const stop = scrollAtEnds(
      { scroll, covered },
      () => (isAtEnd.get() ? null : finger.get()),
      (by) => scrolled.set(scrolled.get() + by),
    );
    return () => {
      stop();
      showSoon(row, { scroll, covered });
    };
  }, [isHeld, scroll, covered, finger, isAtEnd, scrolled]);

  // Not by a transform: who listens hears the rows in the order in which they are laid out.
  const place = useAnimatedStyle(() => ({ top: top.get() }));

  /** By keys and screen readers, to either end at most. */
  function step(steps: number): void {
    if (!room) return;
    const to = Math.max(room.from, Math.min(room.to, at + steps));
    if (to === at) return;
    onMove(to);
    showSoon(row, { scroll, covered });
  }
  return { row, drag, isHeld, place, step };
}
