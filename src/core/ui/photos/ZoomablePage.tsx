import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Picture } from '@/platform/pictures/pictures';

import { LoadingPicture } from './LoadingPicture';
import { clampPan, clampZoom, DOUBLE_TAP_ZOOM, focalPan, ZOOMED } from './photoZoom';

interface Props {
  uri: string;
  alt: string;
  width: number;
  height: number;
  /** It is the page in sight. */
  active: boolean;
  onZoomChange: (zoomed: boolean) => void;
  onError?: () => void;
}

const WHOLE = { scale: 1, x: 0, y: 0 };

/** One photo, as large as its page. Two fingers or a double tap bring it nearer. */
export function ZoomablePage({ uri, alt, width, height, active, onZoomChange, onError }: Props) {
  const [zoomed, setZoomed] = useState(false);
  const drawn = useSharedValue(WHOLE);
  /** Where it was when the fingers came down. */
  const rest = useSharedValue(WHOLE);
  const report = (now: boolean) => {
    setZoomed(now);
    onZoomChange(now);
  };
  const settle = (to: typeof WHOLE, duration = 250) => {
    'worklet';
    rest.set(to);
    drawn.set(duration ? withTiming(to, { duration }) : to);
    scheduleOnRN(report, to.scale > 1);
  };
  const reset = useEffectEvent(() => {
    if (zoomed) settle(WHOLE, 0);
  });
  useEffect(() => reset(), [active, width, height]);

  const pinch = Gesture.Pinch()
    .onUpdate((event) => {
      drawn.set({ ...drawn.get(), scale: clampZoom(rest.get().scale * event.scale) });
    })
    .onEnd(() => {
      const { scale, x, y } = drawn.get();
      if (scale < ZOOMED) return settle(WHOLE);
      settle({ scale, x: clampPan(x, scale, width), y: clampPan(y, scale, height) });
    });
  const pan = Gesture.Pan()
    .enabled(zoomed)
    .averageTouches(true)
    .onUpdate(({ translationX, translationY }) => {
      const { scale } = drawn.get();
      const { x, y } = rest.get();
      drawn.set({
        scale,
        x: clampPan(x + translationX, scale, width),
        y: clampPan(y + translationY, scale, height),
      });
    })
    .onEnd(() => rest.set(drawn.get()));
  const tap = Gesture.Tap()
    .numberOfTaps(2)
    .maxDelay(280)
    .onEnd(({ x, y }, isWhole) => {
      if (!isWhole) return;
      if (rest.get().scale > ZOOMED) return settle(WHOLE);
      const scale = DOUBLE_TAP_ZOOM;
      settle({ scale, x: focalPan(x, width, scale), y: focalPan(y, height, scale) });
    });
  const style = useAnimatedStyle(() => {
    const { scale, x, y } = drawn.get();
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  return (
    <GestureDetector gesture={Gesture.Race(tap, Gesture.Simultaneous(pinch, pan))}>
      <View style={styles.page}>
        <Animated.View style={[styles.fill, style]}>
          <Picture
            uri={uri}
            alt={alt}
            contentFit="contain"
            waiting={<LoadingPicture isOnDark />}
            onError={onError}
            style={styles.photo}
          />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  photo: { flex: 1, backgroundColor: 'transparent' },
});
