/*
 * Draws the microphone's loudness as a moving row of bars. Levels arrive through a subscription
 * and go into a ref, which renders nothing; a steady tick then turns the latest one into a new
 * bar, so the pace doesn't hang on how often levels come. The measured width decides how many bars
 * fit, and no tick runs until it is known.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';

import { subscribeMicLevel } from '@/hearing/recogniser/micLevel';
import { barCountFor, barHeightFor, syntheticLevel, WAVEFORM_TICK_MS } from './waveform';

/** A level says nothing any more after so many milliseconds. */
const FRESH = 600;

/** How loud the traveller speaks: new bars come in at the end. */
export function RecordingWaveform({ height, paused }: { height: number; paused: boolean }) {
  const { colors } = useColors();
  const [count, setCount] = useState(0);
  const [levels, setLevels] = useState<number[]>([]);
  // `-Infinity` makes this first entry stale from the start, so made-up levels are drawn until a
  // real one comes.
  const last = useRef({ level: 0, at: -Infinity });
  useEffect(
    () => subscribeMicLevel((level) => (last.current = { level, at: clock.running() })),
    [],
  );
  useEffect(() => {
    if (paused || !count) return undefined;
    let tick = 0;
    return clock.every(WAVEFORM_TICK_MS, () => {
      const { level, at } = last.current;
      const next = clock.running() - at < FRESH ? level : syntheticLevel(++tick);
      setLevels((before) => [...before, next].slice(-count));
    });
  }, [paused, count]);
  // Zeros fill up the front: with room for 40 bars and 3 levels, 37 come first.
  const shown = [...Array<number>(Math.max(0, count - levels.length)).fill(0), ...levels];
  return (
    <View
      aria-hidden
      style={[styles.bars, { height }]}
      onLayout={({ nativeEvent }) => setCount(barCountFor(nativeEvent.layout.width))}
    >
      {shown.slice(-count || shown.length).map((level, place) => (
        <View
          key={place}
          style={[
            styles.bar,
            { backgroundColor: colors.text, height: Math.max(3, height * barHeightFor(level)) },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 3,
    overflow: 'hidden',
  },
  bar: { width: 3, borderRadius: 1.5 },
});
