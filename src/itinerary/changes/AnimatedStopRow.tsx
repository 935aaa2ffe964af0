/*
 * Animates one row of a day's list according to what has happened to its stop: it unfolds, is
 * struck out and folded away, turns over or slides into place. `AnimatedStopRow` picks the
 * component for the kind, or skips all motion when reduced motion is asked for. Each of them
 * derives its styles from one progress value that runs from 0 to 1. Rows that change their height
 * must be measured before that value may start.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

import { BADGE_SIZE } from '../RouteBadge';
import { STOP_ANIM_MS, type StopDiffRow } from './stopDiff';

type Kind = Exclude<StopDiffRow['kind'], 'same'>;

interface Props {
  kind: Kind;
  /** As the row is now. */
  children?: ReactNode;
  /** As it was, for one that is gone or has given its place to another. */
  ghost?: ReactNode;
  /** From how many rows further down a moved one comes. */
  shift?: number;
}

const easeIn = Easing.in(Easing.quad);
const easeOut = Easing.out(Easing.quad);
const easeOutCubic = Easing.out(Easing.cubic);
const easeBoth = Easing.inOut(Easing.quad);

/** Runs once from 0 to 1, as soon as the height is known where one is needed. */
function useProgress(kind: Kind, isReady = true) {
  // Linear on purpose: each style bends the value with its own easing, and a second curve here
  // would distort both the motion and the moment at which striking out ends.
  const progress = useSharedValue(0);
  useEffect(() => {
    // Rows that fold or unfold pass false until they are measured. Started earlier, part of the
    // animation would be spent without a height to work with.
    if (isReady)
      progress.set(withTiming(1, { duration: STOP_ANIM_MS[kind], easing: Easing.linear }));
  }, [progress, kind, isReady]);
  return progress;
}

function useHeight() {
  const [height, setHeight] = useState<number | null>(null);
  // Only the first measurement counts, so later layouts can't change the height in the middle of
  // an animation.
  const measure = ({ nativeEvent }: { nativeEvent: { layout: { height: number } } }) =>
    setHeight((known) => known ?? nativeEvent.layout.height);
  return [height, measure] as const;
}

/** A row of a day that has changed before the traveller's eyes. */
export function AnimatedStopRow({ kind, children, ghost, shift = 0 }: Props) {
  const still = useReduceMotion();
  // Without motion the end state is shown at once: nothing for a deleted stop, the present row for
  // the others.
  if (still) return kind === 'deleted' ? null : children;
  if (kind === 'added') return <ComingRow>{children}</ComingRow>;
  if (kind === 'deleted') return <GoingRow>{ghost}</GoingRow>;
  if (kind === 'changed') return <TurningRow ghost={ghost}>{children}</TurningRow>;
  return <SlidingRow shift={shift}>{children}</SlidingRow>;
}

function ComingRow({ children }: { children: ReactNode }) {
  const [height, measure] = useHeight();
  const progress = useProgress('added', height !== null);
  // The frame has no height at first. Its content lies in it absolutely, so it can still be
  // measured at full size. Halfway through, a row of 60 is 60 × 0.875 = 52.5 high.
  const frame = useAnimatedStyle(() => ({
    height: (height ?? 0) * easeOutCubic(progress.get()),
  }));
  // Starts 8 above its place and unseen. Halfway the opacity is 0.75 and the offset -2.
  const content = useAnimatedStyle(() => ({
    opacity: easeOut(progress.get()),
    transform: [{ translateY: -8 * (1 - easeOut(progress.get())) }],
  }));
  return (
    <Animated.View style={[styles.frame, frame]}>
      <Animated.View onLayout={measure} style={[styles.over, content]}>
        {children}
      </Animated.View>
    </Animated.View>
  );
}

/** Struck out, then folded away. */
function GoingRow({ children }: { children: ReactNode }) {
  const { colors } = useColors();
  const [height, measure] = useHeight();
  const progress = useProgress('deleted', height !== null);
  // The share of the time that goes to striking out: 250 of 550 ms, about 0.45.
  const struck = STOP_ANIM_MS.strike / STOP_ANIM_MS.deleted;
  // `folded` stays 0 until the line is drawn, then runs to 1. At 400 ms it is 0.5, which gives
  // half the opacity and 75% of the height. Until the row is measured its height is left open, so
  // that it can take its natural size.
  const frame = useAnimatedStyle(() => {
    const folded = Math.max(0, (progress.get() - struck) / (1 - struck));
    return {
      opacity: 1 - folded,
      height: height === null ? undefined : height * (1 - easeIn(folded)),
    };
  });
  // Capped at 1, so the line stays at full width while the row folds.
  const strike = useAnimatedStyle(() => ({
    width: `${100 * easeBoth(Math.min(1, progress.get() / struck))}%`,
  }));
  return (
    <Animated.View style={[styles.frame, frame]}>
      <View onLayout={measure} style={styles.whole}>
        {children}
        <View style={styles.strike}>
          <Animated.View style={[styles.line, { backgroundColor: colors.textSecondary }, strike]} />
        </View>
      </View>
    </Animated.View>
  );
}

/** Turns over, and the other side is the new stop. */
function TurningRow({ children, ghost }: { children: ReactNode; ghost: ReactNode }) {
  const progress = useProgress('changed');
  // Turns from 0 to 90 degrees and is then hidden. At that point both sides stand edge-on, so the
  // swap isn't noticed.
  const front = useAnimatedStyle(() => {
    const turned = easeBoth(progress.get());
    return {
      opacity: turned < 0.5 ? 1 : 0,
      transform: [{ perspective: 600 }, { rotateX: `${180 * Math.min(turned, 0.5)}deg` }],
    };
  });
  // The second half of the turn, from -90 to 0 degrees: at 0.75 it stands at -45.
  const back = useAnimatedStyle(() => {
    const turned = easeBoth(progress.get());
    return {
      opacity: turned < 0.5 ? 0 : 1,
      transform: [{ perspective: 600 }, { rotateX: `${180 * (Math.max(turned, 0.5) - 1)}deg` }],
    };
  });
  // The new stop stays in the flow and sets the height. The old one lies over it and is kept from
  // screen readers.
  return (
    <View>
      <Animated.View style={back}>{children}</Animated.View>
      <Animated.View aria-hidden style={[styles.over, front]}>
        {ghost}
      </Animated.View>
    </View>
  );
}

function SlidingRow({ shift, children }: { shift: number; children: ReactNode }) {
  const [height, measure] = useHeight();
  const progress = useProgress('moved');
  // The row is already laid out in its new place and is only drawn elsewhere at first. With a
  // shift of 2 and a height of 60 it starts 120 lower; a negative shift starts above. Its own
  // height stands for that of the rows it passes, and 60 until it is measured.
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: shift * (height ?? 60) * (1 - easeOutCubic(progress.get())) }],
  }));
  return (
    <Animated.View onLayout={measure} style={[styles.above, place]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  whole: { flexShrink: 0 },
  over: { position: 'absolute', top: 0, start: 0, end: 0 },
  above: { zIndex: 1 },
  strike: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    start: space.m + BADGE_SIZE + space.s,
    end: space.m,
    justifyContent: 'center',
  },
  line: { height: 2, borderRadius: 1 },
});
