/*
 * Dims the window around one target by drawing a single view whose very wide border is the dimmed
 * ground and whose inside is the hole. Each new spot is widened by the padding and handed to a
 * shared value, from which the animated style places the view. Without a spot there is no hole,
 * and a plain dimmed view covers everything.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { radius } from '../ui/scale';
import { useReduceMotion } from '../ui/useReduceMotion';
import { isRightToLeft } from '@/platform/language/direction';

import type { Spot } from './tutorialGeometry';

export const SPOT_PADDING = 8;
const MOVE_MS = 260;
const DIM = 'rgba(0, 0, 0, 0.7)';

type Props = { spot: Spot | null; padding?: number; round?: boolean };

/** A dimmed window with a hole, which glides from one target to the next. */
export function Spotlight({ spot, padding = SPOT_PADDING, round = false }: Props) {
  const still = useReduceMotion();
  const window = useWindowDimensions();
  // The dimmed ground is the hole's border, which covers the window wherever the hole is.
  const ground = Math.hypot(window.width, window.height);
  // Spots are counted from the reading start, as is the style's start, but translateX isn't
  // mirrored, so its sign turns from right to left.
  const side = isRightToLeft() ? -1 : 1;
  const hole = useSharedValue<Spot>({ x: 0, y: 0, width: 0, height: 0 });
  const wasOpen = useRef(false);
  const [x, y] = [(spot?.x ?? 0) - padding, (spot?.y ?? 0) - padding];
  // Padding counts on both sides: a target 60 wide with padding 8 gives a hole 76 wide.
  const [width, height] = [spot?.width ?? 0, spot?.height ?? 0].map((size) => size + 2 * padding);
  const open = !!spot;
  useEffect(() => {
    const next = { x, y, width, height };
    const glide = { duration: MOVE_MS, easing: Easing.inOut(Easing.quad) };
    // The hole glides only from one open spot to another. After a time without a spot it stands in
    // its new place at once, since the old place means nothing any more.
    if (open) hole.set(wasOpen.current && !still ? withTiming(next, glide) : next);
    wasOpen.current = open;
  }, [hole, open, x, y, width, height, still]);
  // The border takes up ground on each side, so the view is moved back by as much. With ground 500
  // and a hole at 92 it starts at -408, and its inside at 92.
  const place = useAnimatedStyle(() => {
    const now = hole.get();
    return {
      width: now.width + 2 * ground,
      height: now.height + 2 * ground,
      transform: [{ translateX: side * (now.x - ground) }, { translateY: now.y - ground }],
    };
  });
  if (!open) return <Animated.View style={[StyleSheet.absoluteFill, styles.dim]} />;
  // The inner corner is the outer radius less the border width, which is why ground is added to it
  // below.
  const corner = round ? Math.max(width, height) / 2 : radius.m;
  const edge = { borderWidth: ground, borderRadius: ground + corner };
  return <Animated.View style={[styles.ground, edge, place]} />;
}

const styles = StyleSheet.create({
  dim: { backgroundColor: DIM },
  ground: {
    position: 'absolute',
    top: 0,
    start: 0,
    borderColor: DIM,
    pointerEvents: 'none',
  },
});
