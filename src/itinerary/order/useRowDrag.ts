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

function glide(to: number, still: boolean): number {
  'worklet';
  return still ? to : withTiming(to, { duration: GLIDE_MS });
}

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
  /** The place that it was last given: the list may not have been drawn anew since. */
  const given = useSharedValue(at);

  /** Puts the row where the finger is, and answers which place that is. */
  const follow = () => {
    'worklet';
    if (!room) return at;
    const wanted = begin.get() + moved.get() + scrolled.get();
    const next = Math.max(slots[room.from], Math.min(slots[room.to], wanted));
    top.set(next);
    isAtEnd.set(next !== wanted);
    const place = placeNear(next, slots, room);
    if (place !== given.get()) scheduleOnRN(onMove, place);
    given.set(place);
    return place;
  };
  const drag = Gesture.Pan()
    .maxPointers(1)
    // Before the page takes the finger for its own.
    .minDistance(1)
    .onStart(({ absoluteY }) => {
      begin.set(top.get());
      scrolled.set(0);
      finger.set(absoluteY);
      given.set(at);
      scheduleOnRN(setHeld, true);
    })
    .onUpdate(({ translationY, absoluteY }) => {
      moved.set(translationY);
      finger.set(absoluteY);
      follow();
    })
    .onEnd(({ translationY }) => {
      moved.set(translationY);
      top.set(glide(slots[follow()], still));
      scheduleOnRN(setHeld, false);
    });
  useAnimatedReaction(
    () => scrolled.get(),
    (by) => {
      if (by) follow();
    },
  );
  useEffect(() => {
    if (!isHeld) top.set(glide(rest, still));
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
