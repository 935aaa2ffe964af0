import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, FadeInUp, ZoomIn } from 'react-native-reanimated';

import { readingWidth } from '@/core/ui/scale';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import type { Trip } from '@/records/trip';

import { PostPlanCard } from './PostPlanCard';
import { PostPlanPill } from './PostPlanPill';
import { PostPlanSpacer } from './PostPlanSpacer';
import type { PostPlan } from './usePostPlan';

const TOP = 8;
const arriving = FadeInUp.duration(550).easing(Easing.bezier(0.2, 0.8, 0.2, 1));
const popping = ZoomIn.duration(260).easing(Easing.out(Easing.quad));

type Props = {
  state: PostPlan;
  trip: Pick<Trip, 'from_date' | 'to_date'> | null | undefined;
};

/**
 * Stands first in the scrolled page of a trip screen. The page makes room for it and takes it along,
 * so that it never lies over what is being read or pressed.
 */
export function PostPlanFloating({ state, trip }: Props) {
  const { run, view, listOpen, toggleList, expand, dismiss } = state;
  const still = useReduceMotion();
  const shown = view !== 'hidden' && !!run;
  const [height, setHeight] = useState(0);
  return (
    <View style={styles.place}>
      <PostPlanSpacer height={shown ? height + 2 * TOP : 0} />
      {shown && (
        <View
          style={styles.layer}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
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
                onExpand={expand}
                onDismiss={dismiss}
              />
            ) : (
              <PostPlanPill run={run} onExpand={expand} onDismiss={dismiss} />
            )}
          </Animated.View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Above the page while that still makes room.
  place: { zIndex: 1, pointerEvents: 'box-none' },
  layer: { position: 'absolute', top: TOP, start: 10, end: 10, pointerEvents: 'box-none' },
  column: { width: '100%', maxWidth: readingWidth, alignSelf: 'center', pointerEvents: 'box-none' },
});
