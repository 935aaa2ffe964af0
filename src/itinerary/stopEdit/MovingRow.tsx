import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { Easing, FadeIn, FadeOut, LinearTransition } from 'react-native-reanimated';

import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

import type { StopRow } from './stopRows';

const gliding = LinearTransition.duration(450).easing(Easing.inOut(Easing.cubic));
const coming = FadeIn.duration(300);
const going = FadeOut.duration(250);

type Props = {
  look: StopRow['look'];
  /** The rows glide to their new places. */
  moves: boolean;
  children: ReactNode;
};

/** A row of the list while the assistant changes the day. */
export function MovingRow({ look, moves, children }: Props) {
  const { colors } = useColors();
  const still = useReduceMotion();
  const isSlim = look === 'slim';
  return (
    <Animated.View
      layout={moves && !still ? gliding : undefined}
      entering={isSlim && !still ? coming : undefined}
      exiting={isSlim && !still ? going : undefined}
      style={[
        look === 'dimmed' && styles.dimmed,
        look === 'lifted' && [styles.lifted, { backgroundColor: colors.cardBackground }],
        look === 'moved' && [
          styles.moved,
          { backgroundColor: colors.primaryLight, borderColor: colors.primary },
        ],
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  dimmed: { opacity: 0.55 },
  lifted: {
    zIndex: 1,
    borderRadius: radius.m,
    transform: [{ scale: 1.02 }],
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.18)',
  },
  moved: { borderWidth: 1.5, borderRadius: radius.s },
});
