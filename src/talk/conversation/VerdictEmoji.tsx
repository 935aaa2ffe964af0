/*
 * Draws the badge as nested moving views: the outer one carries the disc's entry, the inner one
 * the beat of its sign, and the particles lie beside them. All of them read one clock that counts
 * from 0 to ENTRY_MS in milliseconds. A badge that doesn't play starts with the clock at its end,
 * so the same tracks also give its resting look. The check's stroke runs on a second value, which
 * reaches the drawing through React state.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { Drawing } from '@/platform/drawing/drawing';

import { CHECK_LENGTH, GLYPH_UNITS, glyphOf, type CommandVerdict } from './verdictGlyphs';
import {
  BEATS,
  ENTRIES,
  ENTRY_MS,
  particlesOf,
  type Motion,
  type Particle,
  type Track,
} from './verdictMotions';

export type { CommandVerdict };
export const VERDICT_EMOJI_SIZE = 26;

const STAR = [{ path: 'M4.5 0l1.1 3.4 3.4 1.1-3.4 1.1-1.1 3.4-1.1-3.4L0 4.5l3.4-1.1z' }];

/**
 * Keys of a track become the input and its values the output. JavaScript lists whole-number keys
 * in ascending order, which interpolation needs, so keys must be whole and not negative. Clamping
 * holds the end values: the scale of `completed` is 0 at 0, 1.24 at 231, and stays 1 from 420 on.
 */
function along(clock: Animated.Value, track: Track, unit = '') {
  return clock.interpolate({
    inputRange: Object.keys(track).map(Number),
    outputRange: Object.values(track).map((value) =>
      unit ? `${value}${unit}` : value,
    ) as number[],
    extrapolate: 'clamp',
  });
}

type MovingProps = {
  clock: Animated.Value;
  motion: Motion;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Every motion of a badge hangs on one clock, so that none runs away from the others. */
function Moving({ clock, motion: { opacity, moves = [] }, style, children }: MovingProps) {
  // The order of moves matters. A paper is first turned to its direction, then moved along the
  // turned axis, then spun; moving it first would send all papers the same way.
  const transform = moves.map(([move, track]) => ({
    [move]: along(clock, track, move.startsWith('rotate') ? 'deg' : ''),
  }));
  // Perspective has to come before the other transforms to give `rotateY` its depth.
  return (
    <Animated.View
      style={[
        style,
        {
          opacity: opacity ? along(clock, opacity) : 1,
          transform: [{ perspective: 180 }, ...transform] as ViewStyle['transform'],
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}

/**
 * A star gets no look of its own, since it is drawn as a shape inside its view. The ring starts
 * from the badge's size and grows by its scale track.
 */
function lookOf({ kind, colour }: Particle, size: number): ViewStyle | undefined {
  if (kind === 'paper') return { width: 4, height: 7, borderRadius: 1, backgroundColor: colour };
  if (kind === 'dust') return { width: 4, height: 4, borderRadius: 2, backgroundColor: colour };
  if (kind === 'ring')
    return { width: size, height: size, borderRadius: size, borderWidth: 2, borderColor: colour };
}

/** Runs once, while the badge is new. `hidden` is what is still to be drawn of the check. */
function useEntry(plays: boolean, drawsCheck: boolean) {
  // Kept in state, so that one value lasts as long as the badge. Starting at ENTRY_MS puts each
  // track past its last key, where it rests.
  const [clock] = useState(() => new Animated.Value(plays ? 0 : ENTRY_MS));
  const [line] = useState(() => new Animated.Value(plays && drawsCheck ? CHECK_LENGTH : 0));
  const [hidden, setHidden] = useState(plays && drawsCheck ? CHECK_LENGTH : 0);
  useEffect(() => {
    if (!plays) return;
    // The length of a dash is worked out in JavaScript, so each step of the line has to render the
    // glyph again.
    line.addListener(({ value }) => setHidden(value));
    // The clock must run linearly, or its value would no longer be the elapsed milliseconds. It
    // feeds only opacity and transforms, which the native driver can move; the line has to report
    // to its listener in JavaScript. The check is drawn between 165 and 525 ms. For other verdicts
    // the line goes from 0 to 0 and changes nothing.
    const entry = Animated.parallel([
      Animated.timing(clock, {
        toValue: ENTRY_MS,
        duration: ENTRY_MS,
        easing: Easing.linear,
        isInteraction: false,
        useNativeDriver: true,
      }),
      Animated.timing(line, {
        toValue: 0,
        delay: 165,
        duration: 360,
        easing: Easing.out(Easing.cubic),
        isInteraction: false,
        useNativeDriver: false,
      }),
    ]);
    entry.start();
    // Ends both animations and drops the listener, so that no state is set after the badge has
    // gone.
    return () => {
      entry.stop();
      line.removeAllListeners();
    };
  }, [plays, clock, line]);
  return { clock, hidden };
}

type Props = {
  verdict: CommandVerdict;
  /** The badge is new, and comes in with a flourish. */
  animate?: boolean;
  size?: number;
  accessibilityLabel?: string;
  testID?: string;
};

/** How a request went: a small badge on the corner of what the traveller said. */
export function VerdictEmoji({
  verdict,
  animate = false,
  size = VERDICT_EMOJI_SIZE,
  accessibilityLabel,
  testID,
}: Props) {
  const { colors } = useColors();
  const still = useReduceMotion();
  // Settled at the first render. A later change of `animate` or of the motion setting neither
  // starts an entry nor cuts one short.
  const [plays] = useState(animate && !still);
  const { clock, hidden } = useEntry(plays, verdict === 'completed');
  const glyph = Math.round(size * 0.7);
  const disc = {
    width: size,
    height: size,
    borderRadius: size / 2,
    backgroundColor: colors.tapbackBackground,
    borderColor: colors.cardBackground,
  };
  // At size 26 the badge is shifted by -12.48 both up and towards the start, so almost half of it
  // hangs over the corner. Particles come before the disc and are therefore painted beneath it.
  return (
    <View
      testID={testID}
      style={[styles.badge, { width: size, height: size, top: -0.48 * size, start: -0.48 * size }]}
    >
      {plays &&
        particlesOf(verdict, size).map((particle, i) => (
          <Moving
            key={i}
            clock={clock}
            motion={particle}
            style={[styles.particle, lookOf(particle, size)]}
          >
            {particle.kind === 'star' && (
              <Drawing
                width={9}
                height={9}
                shapes={STAR.map((star) => ({ ...star, fill: particle.colour }))}
              />
            )}
          </Moving>
        ))}
      <Moving clock={clock} motion={ENTRIES[verdict]} style={[styles.disc, disc]}>
        <Moving clock={clock} motion={BEATS[verdict]}>
          <View accessible accessibilityRole="image" accessibilityLabel={accessibilityLabel}>
            <Drawing
              width={glyph}
              height={glyph}
              units={GLYPH_UNITS}
              shapes={glyphOf(verdict, hidden)}
            />
          </View>
        </Moving>
      </Moving>
    </View>
  );
}

/**
 * Touches pass through the badge to what lies below, and particles are positioned absolutely so
 * that they don't push the disc aside.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  particle: { position: 'absolute' },
  disc: { alignItems: 'center', justifyContent: 'center', borderWidth: 2 },
});
