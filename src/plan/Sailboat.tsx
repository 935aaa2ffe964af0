import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';

import { PhysicalLayout } from '@/core/ui/PhysicalLayout';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { Drawing } from '@/platform/drawing/drawing';

import { BOAT, boat } from './heroScene';

/** As long as a plan may take before it counts as slow. */
const VOYAGE_MS = 45_000;
const SWELLS = 24;

const waves = Array.from({ length: SWELLS + 1 }, (_, at) => at);

type Props = { width: number; sailing: boolean; isDark: boolean };

/** Crosses the picture while the traveller waits: briskly at first, then ever more calmly. */
export function Sailboat({ width, sailing, isDark }: Props) {
  const still = useReduceMotion();
  const [way] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const voyage = Animated.timing(way, {
      toValue: sailing && !still ? 1 : 0,
      duration: sailing ? VOYAGE_MS : 900,
      easing: Easing.out(Easing.cubic),
      isInteraction: false,
      useNativeDriver: true,
    });
    voyage.start();
    return () => voyage.stop();
  }, [way, sailing, still]);
  const translateX = way.interpolate({
    inputRange: [0, 1],
    outputRange: [width * 0.52, width * 0.88],
  });
  const rotate = way.interpolate({
    inputRange: waves.map((wave) => wave / SWELLS),
    outputRange: waves.map((wave) => `${[0, 4, 0, -3][wave % 4]}deg`),
  });
  return (
    <PhysicalLayout style={styles.water}>
      <Animated.View style={{ transform: [{ translateX }, { rotate }] }}>
        <Drawing width={BOAT.width} height={BOAT.height} shapes={boat(isDark)} />
      </Animated.View>
    </PhysicalLayout>
  );
}

const styles = StyleSheet.create({
  /** The picture is the same in Arabic: the sun stands where it stands. */
  water: {
    position: 'absolute',
    top: BOAT.top,
    start: 0,
    end: 0,
    alignItems: 'flex-start',
  },
});
