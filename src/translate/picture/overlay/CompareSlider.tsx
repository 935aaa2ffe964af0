/*
 * Lays the translations over a photo and shows them only to the right of a divider. A window that
 * cuts off its content moves right with the divider, and the content moves left by the same
 * amount, so the words stay in place over the photo. Dragging and the steps of the handle both
 * write the one shared place that drives these movements. The percentage that the handle reads out
 * is ordinary state, updated when a drag ends or a step is made.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { PhysicalLayout } from '@/core/ui/PhysicalLayout';
import { radius, touch } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { Picture } from '@/platform/pictures/pictures';

import { DividerHandle } from './DividerHandle';
import { PhotoTag } from './PhotoTag';
import { TranslationOverlay } from './TranslationOverlay';
import type { Size, TranslatedPhoto } from './translatedPhoto';

type Props = {
  photo: TranslatedPhoto;
  view: Size;
  originalLabel: string;
  translatedLabel: string;
  /** Of the handle, read out. */
  label: string;
  onPressBlock: (index: number) => void;
};

/** Sideways, before it is a drag. */
const DIVIDER_DRAG_SLOP = 8;
const LINE = 3;

/**
 * Called inside the drag's callbacks on the UI thread, hence the directive, and also from move,
 * where the width is 1 and x is a part of it.
 */
function clampDivider(x: number, width: number): number {
  'worklet';
  return Math.min(width, Math.max(0, x));
}

/** The photo as it was taken to the left of a divider, with its translations to the right. */
export function CompareSlider({
  photo,
  view,
  originalLabel,
  translatedLabel,
  label,
  onPressBlock,
}: Props) {
  const { width, height } = view;
  const { colors } = useColors();
  /** The divider's place as a part of the width, which may change. */
  const at = useSharedValue(0.5);
  // In points, unlike the place itself, because the drag reports its distance from where it
  // started.
  const begin = useSharedValue(0);
  const [percent, setPercent] = useState(50);
  const report = () => setPercent(Math.round(at.get() * 100));
  // While it is set, a press on a translation is ignored, so that letting go of the divider does
  // not open a text.
  const isDragged = useSharedValue(false);
  // Also runs after a touch that never became a drag, where it changes nothing.
  const settle = () => {
    report();
    // A mouse clicks on what lies under the end of a drag, too.
    clock.after(0, () => isDragged.set(false));
  };

  // Starts after 8 points sideways and gives up after 8 points up or down, which leaves vertical
  // movement to the page for scrolling.
  const drag = Gesture.Pan()
    .maxPointers(1)
    .activeOffsetX([-DIVIDER_DRAG_SLOP, DIVIDER_DRAG_SLOP])
    .failOffsetY([-DIVIDER_DRAG_SLOP, DIVIDER_DRAG_SLOP])
    .onStart(() => {
      begin.set(at.get() * width);
      isDragged.set(true);
    })
    .onUpdate(({ translationX }) => {
      // With a width of 300 and a start at 150, a drag by 60 gives 210 / 300 = 0.7, and one by 200
      // is held at 300, which is 1.
      at.set(clampDivider(begin.get() + translationX, width) / width);
    })
    .onFinalize(() => scheduleOnRN(settle));
  const move = (steps: number) => {
    // A step is a tenth of the width: from 0.95 one step to the right would be 1.05 and is held at
    // 1.
    at.set(clampDivider(at.get() + steps / 10, 1));
    report();
  };

  // Whole points, or the words would be blurred.
  const right = useAnimatedStyle(() => ({
    transform: [{ translateX: Math.round(at.get() * width) }],
  }));
  // Rounds before it negates, so that it cancels the window's shift exactly. For 150.5 that is 151
  // and -151, while rounding -150.5 itself would give -150 and move the words by a point.
  const back = useAnimatedStyle(() => ({
    transform: [{ translateX: -Math.round(at.get() * width) }],
  }));
  return (
    <GestureDetector gesture={drag} touchAction="pan-y">
      <PhysicalLayout style={[styles.slider, view, { backgroundColor: colors.backgroundTertiary }]}>
        <Picture
          uri={photo.imageUri}
          alt=""
          contentFit="contain"
          transition={0}
          style={styles.photo}
        />
        <Animated.View style={[styles.window, view, right]}>
          <Animated.View style={[view, styles.through, back]}>
            <TranslationOverlay
              photo={photo}
              view={view}
              onPressBlock={(index) => isDragged.get() || onPressBlock(index)}
            />
          </Animated.View>
        </Animated.View>
        <PhotoTag text={originalLabel} side="start" />
        <PhotoTag text={translatedLabel} side="end" />
        <Animated.View style={[styles.line, { height }, right]} />
        <DividerHandle
          label={label}
          percent={percent}
          onMove={move}
          style={[{ top: (height - touch) / 2 }, right]}
        />
      </PhysicalLayout>
    </GestureDetector>
  );
}

/**
 * The window and its content let touches pass unless they hit something inside them, and the line
 * takes none. The line starts half its width before the edge, so its middle marks the divider.
 */
const styles = StyleSheet.create({
  slider: { overflow: 'hidden', borderRadius: radius.l },
  photo: { ...StyleSheet.absoluteFill, backgroundColor: 'transparent' },
  window: {
    position: 'absolute',
    top: 0,
    start: 0,
    overflow: 'hidden',
    pointerEvents: 'box-none',
  },
  through: { pointerEvents: 'box-none' },
  line: {
    position: 'absolute',
    top: 0,
    start: -LINE / 2,
    width: LINE,
    backgroundColor: '#FFFFFF',
    boxShadow: '0px 0px 4px rgba(0, 0, 0, 0.4)',
    pointerEvents: 'none',
  },
});
