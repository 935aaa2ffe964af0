import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Picture } from '@/platform/pictures/pictures';

import { clampZoom, coverFrame, drawnSize, type Placing, type Size } from './cropFrame';

/** Wide enough to darken all around the frame. */
const VEIL = 2000;
const SPRING = { damping: 20 };

interface Props {
  photo: Size & { uri: string };
  /** Of the frame. 0 until there is room for it. */
  side: number;
  placing: SharedValue<Placing>;
  onRoom: (room: Size) => void;
  onZoom: (zoom: number) => void;
}

/** The photo under a fixed frame. Two fingers bring it nearer, one moves it. */
export function CropStage({ photo, side, placing, onRoom, onZoom }: Props) {
  const { uri, width, height } = photo;
  const size = { width, height };
  const pinch = Gesture.Pinch()
    .onChange(({ scaleChange }) => {
      const now = placing.get();
      const zoom = clampZoom(now.zoom * scaleChange);
      placing.set({ ...now, zoom });
      scheduleOnRN(onZoom, zoom);
    })
    .onEnd(() => placing.set(withSpring(coverFrame(placing.get(), size), SPRING)));
  const drag = Gesture.Pan()
    .enabled(side > 0)
    .averageTouches(true)
    .onChange(({ changeX, changeY }) => {
      const { zoom, x, y } = placing.get();
      placing.set(coverFrame({ zoom, x: x + changeX / side, y: y + changeY / side }, size));
    });
  const moved = useAnimatedStyle(() => {
    const { zoom, x, y } = placing.get();
    return { transform: [{ translateX: x * side }, { translateY: y * side }, { scale: zoom }] };
  });
  const measure = ({ nativeEvent }: LayoutChangeEvent) => onRoom(nativeEvent.layout);
  return (
    <GestureDetector gesture={Gesture.Simultaneous(pinch, drag)}>
      <View style={styles.stage} onLayout={measure} testID="crop-stage">
        {side > 0 && (
          <>
            <Animated.View style={[drawnSize(size, side), moved]}>
              <Picture uri={uri} alt="" transition={0} style={styles.photo} />
            </Animated.View>
            <View style={styles.over}>
              <View style={[styles.veil, { width: side + 2 * VEIL, height: side + 2 * VEIL }]} />
            </View>
            <View style={styles.over}>
              <View style={[styles.ring, { width: side, height: side, borderRadius: side / 2 }]} />
            </View>
          </>
        )}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  photo: { flex: 1, backgroundColor: 'transparent' },
  over: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  veil: { flexShrink: 0, borderWidth: VEIL, borderColor: 'rgba(0, 0, 0, 0.6)' },
  ring: { borderWidth: 2, borderColor: 'rgba(255, 255, 255, 0.8)' },
});
