/*
 * Draws the traveller's own position: a dot with a halo, and a cone once a heading is known, or an
 * arrow in navigation. The shapes point north as drawn and `Pointer` turns them as a whole, so
 * degrees from north go in unchanged. `Frame` centres its layers on one another, and later
 * children lie over earlier ones.
 */
import { StyleSheet, View } from 'react-native';

import { Drawing } from '@/platform/drawing/drawing';
import type { Shape } from '@/platform/drawing/drawing.types';

export const HERE_BLUE = '#4285F4';

// Both are drawn in a square of 48 and point up, to the north.
const UNITS = 48;
/**
 * The tip is the middle of the square, about which the view turns, so the cone swings round the
 * place while its tip stays there.
 */
const CONE: Shape = {
  path: 'M24 24 L16.1 2.4 Q24 0 31.9 2.4 Z',
  fill: HERE_BLUE,
  opacity: 0.35,
};
const CHEVRON: Shape = {
  path: 'M24 3 L42 43 Q24 34 6 43 Z',
  fill: HERE_BLUE,
  stroke: '#FFFFFF',
  strokeWidth: 2.5,
};

const SIZES = {
  default: { frame: 48, cone: 46, halo: 24, dot: 14, border: 3 },
  small: { frame: 36, cone: 34, halo: 18, dot: 10, border: 2 },
};
const CHEVRON_SIZE = 56;
/**
 * The cone needs more room than the arrow: it reaches about 68 from the middle, the arrow at most
 * about 28.
 */
const FACING_SIZE = 136;

interface Props {
  variant?: 'default' | 'small' | 'navigation';
  /** Degrees from north, clockwise. */
  heading?: number | null;
  /** Where the traveller looks, as opposed to where they go. For navigation. */
  facingHeading?: number | null;
}

export function CurrentLocationMarker({
  variant = 'default',
  heading = null,
  facingHeading = null,
}: Props) {
  // Compared with null because 0 is a real heading, due north. Without a heading, navigation falls
  // through to the dot in its default size, and `facingHeading` is not shown.
  if (variant === 'navigation' && heading !== null)
    return (
      <Frame size={facingHeading === null ? CHEVRON_SIZE : FACING_SIZE}>
        {facingHeading !== null && (
          <Pointer shape={CONE} size={FACING_SIZE} degrees={facingHeading} />
        )}
        <Pointer shape={CHEVRON} size={CHEVRON_SIZE} degrees={heading} hasShadow />
      </Frame>
    );
  const { frame, cone, halo, dot, border } = SIZES[variant === 'small' ? 'small' : 'default'];
  return (
    <Frame size={frame}>
      {heading !== null && <Pointer shape={CONE} size={cone} degrees={heading} />}
      <View style={[styles.layer, round(halo), { backgroundColor: 'rgba(66, 133, 244, 0.2)' }]} />
      <View style={[styles.dot, round(dot), { borderWidth: border }]} />
    </Frame>
  );
}

const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

const Frame = ({ size, children }: { size: number; children: React.ReactNode }) => (
  <View style={[styles.frame, { width: size, height: size }]}>{children}</View>
);

interface PointerProps {
  shape: Shape;
  size: number;
  degrees: number;
  hasShadow?: boolean;
}

const Pointer = ({ shape, size, degrees, hasShadow }: PointerProps) => (
  <View
    style={[
      styles.layer,
      { transform: [{ rotate: `${degrees}deg` }] },
      hasShadow && { filter: 'drop-shadow(0px 2px 3px rgba(0, 0, 0, 0.3))' },
    ]}
  >
    <Drawing width={size} height={size} units={UNITS} shapes={[shape]} />
  </View>
);

const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center' },
  layer: { position: 'absolute' },
  dot: {
    backgroundColor: HERE_BLUE,
    borderColor: '#FFFFFF',
    boxShadow: '0px 1px 3px rgba(0, 0, 0, 0.3)',
  },
});
