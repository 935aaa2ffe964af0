import { useRef } from 'react';
import { Pressable, type PressableProps } from 'react-native';

import { useMarkerPress } from '@/platform/map/markerPress';

/** A finger that travels further than this moves the map. */
const STILL = 12;
/** The phone's maps move their markers without telling React, which then takes the finger for gone. */
const ANYWHERE = 100_000;

interface Props extends Omit<PressableProps, 'onPress' | 'onPressIn'> {
  accessibilityLabel: string;
  onPress: () => void;
}

/** What can be pressed on a map. */
export function MarkerButton({ onPress, ...rest }: Props) {
  const began = useRef({ pageX: 0, pageY: 0 });
  useMarkerPress(rest.accessibilityLabel, onPress);
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={6}
      pressRetentionOffset={ANYWHERE}
      onPressIn={({ nativeEvent: { pageX, pageY } }) => {
        began.current = { pageX, pageY };
      }}
      onPress={({ nativeEvent: { pageX, pageY } }) => {
        const way = Math.hypot(pageX - began.current.pageX, pageY - began.current.pageY);
        // People who listen press without a finger on the place, and so without a way.
        if (!(way > STILL)) onPress();
      }}
      {...rest}
    />
  );
}
