/*
 * Shows the state of the work after planning as a full card or a small pill, floating over a trip
 * screen. The state and its actions come from the parent; this component picks the view, animates
 * its arrival and reports the room it takes. The height goes out through `onHeight` on layout, and
 * as 0 once nothing is shown.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, FadeInUp, ZoomIn } from 'react-native-reanimated';

import { readingWidth } from '@/core/ui/scale';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import type { Trip } from '@/records/trip';

import { PostPlanCard } from './PostPlanCard';
import { PostPlanPill } from './PostPlanPill';
import type { PostPlan } from './usePostPlan';

/**
 * Counted twice in the reported height, as a gap above and below: a card 120 high reports 136.
 */
const TOP = 8;
const arriving = FadeInUp.duration(550).easing(Easing.bezier(0.2, 0.8, 0.2, 1));
const popping = ZoomIn.duration(260).easing(Easing.out(Easing.quad));

type Props = {
  state: PostPlan;
  trip: Pick<Trip, 'from_date' | 'to_date'> | null | undefined;
  /** How much room the card takes at the top of the screen; 0 when it is gone. */
  onHeight?: (height: number) => void;
};

/** Lies over the top of a trip screen, as the last child of its root view. */
export function PostPlanFloating({ state, trip, onHeight }: Props) {
  const { run, view, listOpen, toggleList, expand, dismiss } = state;
  const still = useReduceMotion();
  const shown = view !== 'hidden' && !!run;
  // Lets the effect call the latest `onHeight` without depending on it; a callback made anew on
  // each render would otherwise run the effect again.
  const report = useEffectEvent((height: number) => onHeight?.(height));
  // A view that is gone gets no more layout events, so the 0 has to come from here.
  useEffect(() => {
    if (!shown) report(0);
  }, [shown]);
  if (!shown) return null;
  // The `key` mounts a new view when card and pill change places; without it `entering` would not
  // play again.
  return (
    <View
      style={styles.layer}
      onLayout={({ nativeEvent }) => onHeight?.(nativeEvent.layout.height + 2 * TOP)}
    >
      <Animated.View
        key={view}
        entering={still ? undefined : view === 'card' ? arriving : popping}
        style={styles.column}
      >
        {view === 'card' ? (
          <PostPlanCard
            run={run}
            trip={trip ?? {}}
            listOpen={listOpen}
            onToggleList={toggleList}
            onDismiss={dismiss}
          />
        ) : (
          <PostPlanPill run={run} onExpand={expand} onDismiss={dismiss} />
        )}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: TOP,
    start: 10,
    end: 10,
    zIndex: 10,
    pointerEvents: 'box-none',
  },
  column: { width: '100%', maxWidth: readingWidth, alignSelf: 'center', pointerEvents: 'box-none' },
});
