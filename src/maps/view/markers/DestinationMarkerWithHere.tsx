/*
 * Draws a numbered stop as a coloured disc, with an emoji tag when it has an icon and blue rings
 * when the traveller is there. The frame keeps the size of the disc: rings and tag are laid out
 * absolutely and reach beyond it, so they never shift the disc. The rings come first and so lie
 * under the disc.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { getPinIcon } from '@/trips/words/pinIcons';

import { MARKER_NUMBER_COLOR } from '../getMarkerColor';
import { HERE_BLUE } from './CurrentLocationMarker';
import { useMapRenderProvider } from './mapRenderProvider';

interface Props {
  displayNumber: string;
  color: string;
  isDark: boolean;
  /** The traveller stands at this stop. */
  showHereIndicator: boolean;
  isSelected?: boolean;
  /** The colour of its edge, in place of the usual one. */
  ring?: string;
  /** Of a place that the traveller added. */
  iconKey?: string | null;
}

/**
 * The stay's marker takes its circle from this too, and `around` centres the rings by it.
 */
export const MARKER_SIZE = 32;
const TAG_SIZE = 26;

export function DestinationMarkerWithHere({
  displayNumber,
  color,
  isDark,
  showHereIndicator,
  isSelected = false,
  ring,
  iconKey,
}: Props) {
  return (
    <View style={styles.frame}>
      {showHereIndicator && <HereRings />}
      <View
        style={[
          styles.disc,
          { backgroundColor: color, borderColor: ring ?? (isDark ? '#333333' : '#FFFFFF') },
          isSelected && styles.selected,
        ]}
      >
        <Text allowFontScaling={false} style={styles.number}>
          {displayNumber}
        </Text>
      </View>
      {!!iconKey && <PinnedStopTag iconKey={iconKey} />}
    </View>
  );
}

function PinnedStopTag({ iconKey }: { iconKey: string }) {
  const { colors } = useColors();
  return (
    <View style={[styles.tag, { backgroundColor: colors.cardBackground }]}>
      <Text allowFontScaling={false} style={styles.emoji}>
        {getPinIcon(iconKey).emoji}
      </Text>
    </View>
  );
}

function HereRings() {
  // On MapLibre a fixed glow takes the place of the animated ring. The outline is the same on
  // both.
  const isStill = useMapRenderProvider() === 'maplibre';
  return (
    <>
      {isStill ? <View style={[styles.ring, styles.glow]} /> : <Pulse />}
      <View style={[styles.ring, styles.outline]} />
    </>
  );
}

function Pulse() {
  // Made once in the initializer, so that a new render neither restarts the animation nor leaves
  // it driving an old value.
  const [scale] = useState(() => new Animated.Value(1));
  // One round takes two seconds, one out and one back. The loop has no end of its own, so the
  // cleanup has to stop it when the rings go.
  useEffect(() => {
    const to = (toValue: number, easing: (value: number) => number) =>
      Animated.timing(scale, { toValue, easing, duration: 1000, useNativeDriver: true });
    const loop = Animated.loop(
      Animated.sequence([to(1.5, Easing.out(Easing.ease)), to(1, Easing.in(Easing.ease))]),
    );
    loop.start();
    return () => loop.stop();
  }, [scale]);
  // The ring fades as it grows: at a scale of 1.25 its opacity is 0.3, and at 1.5, where 48 has
  // become 72, it is gone.
  const opacity = scale.interpolate({ inputRange: [1, 1.5], outputRange: [0.6, 0] });
  return <Animated.View style={[styles.ring, styles.pulse, { opacity, transform: [{ scale }] }]} />;
}

/**
 * A ring wider than the disc gets a negative offset: for 48 it is (32 - 48) / 2 = -8, which leaves
 * 8 over on each side.
 */
const around = (size: number) => ({
  width: size,
  height: size,
  borderRadius: size / 2,
  start: (MARKER_SIZE - size) / 2,
  top: (MARKER_SIZE - size) / 2,
});

const styles = StyleSheet.create({
  frame: { width: MARKER_SIZE, height: MARKER_SIZE },
  disc: {
    width: MARKER_SIZE,
    height: MARKER_SIZE,
    borderRadius: MARKER_SIZE / 2,
    borderWidth: 3,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0px 2px 5px rgba(0, 0, 0, 0.3)',
  },
  selected: { transform: [{ scale: 1.3 }], boxShadow: '0px 3px 10px rgba(0, 0, 0, 0.45)' },
  number: {
    color: MARKER_NUMBER_COLOR,
    fontSize: 13,
    fontWeight: '700',
  },
  tag: {
    position: 'absolute',
    start: 20,
    top: -14,
    width: TAG_SIZE,
    height: TAG_SIZE,
    borderRadius: TAG_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0px 1px 3px rgba(0, 0, 0, 0.3)',
    pointerEvents: 'none',
  },
  emoji: { fontSize: 14, lineHeight: 18 },
  ring: { position: 'absolute' },
  glow: { ...around(48), backgroundColor: 'rgba(66, 133, 244, 0.3)' },
  pulse: { ...around(48), backgroundColor: HERE_BLUE },
  outline: { ...around(40), borderWidth: 2, borderColor: HERE_BLUE },
});
