/*
 * Lays out the card of one step: the geometry functions choose its place from the target's spot,
 * the window, the insets and the card's own measured height, and NuviCard fills it. The buttons
 * call the shared tutorial controls, which change the tutorial's state, and the card is drawn
 * again from that. Only the height is kept here.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '../texts/commonTexts';
import { t as textOf } from '../texts/texts';
import { useTexts } from '../texts/useTexts';
import { Button } from '../ui/Button';
import { useColors } from '../ui/useColors';
import { moveReaderTo } from '@/platform/reader/readerFocus';

import { HEAD, NuviCard } from './NuviCard';
import { tutorialControls } from './runTutorial';
import { SPOT_PADDING } from './Spotlight';
import { arrowOffsetForSpot, cardPosition, cardSlotLayout } from './tutorialGeometry';
import type { RunningTutorial, TutorialStep } from './tutorialState';
import { tutorialTexts } from './tutorialTexts';

/**
 * Less high than CARD_GAP (14), so that below a card the tip ends 2 before the hole.
 */
const ARROW = { width: 20, height: 12 };
/** Beside the assistant's head, up to the target. */
const LONG_ARROW = 28;
/** Nearer to the card's end the head would hide the arrow. */
const HEAD_ROOM = 110;

type Props = { tutorial: RunningTutorial; step: TutorialStep };

/** One step: its words beside the target, with an arrow that points there. */
export function TutorialCard({ tutorial, step }: Props) {
  const { colors } = useColors();
  const t = useTexts(commonTexts, tutorialTexts);
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // Zero means not yet measured. The card is then laid out but transparent, as a place above the
  // target can't be known without its height.
  const [height, setHeight] = useState(0);
  const slot = cardSlotLayout(tutorial.spot, window.width);
  // The dock counts only when the card doesn't fit beside its target, or when there is no target.
  const { top, arrow } = cardPosition(tutorial.spot, step.dock ?? 'bottom', height, {
    padding: step.padding ?? SPOT_PADDING,
    windowHeight: window.height,
    insetTop: insets.top,
    insetBottom: insets.bottom,
  });
  // A step that wants no arrow gets none. Otherwise the geometry decides, and the step's own arrow
  // counts only without a target, where the geometry answers null.
  const points = step.arrow === 'none' ? 'none' : (arrow ?? step.arrow ?? 'down');
  // Counted from the card's start, or its middle without a target. On a card 320 wide, a tip
  // beyond 210 that points up sends the picture to the other side.
  const tip = arrowOffsetForSpot(tutorial.spot, slot) ?? slot.width / 2;
  // The step is found by identity, so it must come from this very list. The index is also the
  // card's key: each step mounts a new card, and the screen reader is moved to it.
  const [index, count] = [tutorial.steps.indexOf(step), tutorial.steps.length];
  const isLast = index === count - 1;
  return (
    <View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[styles.slot, slot, { top }, !height && styles.unmeasured]}
    >
      <NuviCard
        key={index}
        // The button that led here is gone.
        ref={moveReaderTo}
        title={textOf(step.title)}
        description={textOf(step.description)}
        counter={`${index + 1}/${count}`}
        picture={points === 'up' && tip > slot.width - HEAD_ROOM ? 'start' : 'end'}
        onSkip={isLast ? undefined : tutorialControls.stop}
      >
        {index > 0 && (
          <Button
            small
            kind="secondary"
            title={t('common.back')}
            onPress={tutorialControls.previous}
          />
        )}
        <Button
          small
          title={t(isLast ? 'common.done' : 'tutorial.next')}
          onPress={tutorialControls.next}
        />
      </NuviCard>
      {points !== 'none' && (
        <View
          style={[
            styles.arrow,
            { start: tip - ARROW.width / 2 },
            points === 'up'
              ? { top: HEAD - LONG_ARROW, borderBottomWidth: LONG_ARROW }
              : { bottom: -ARROW.height, borderTopWidth: ARROW.height },
            { borderTopColor: colors.cardBackground, borderBottomColor: colors.cardBackground },
          ]}
        />
      )}
    </View>
  );
}

/**
 * The arrow has no size of its own: transparent side borders, each half its width, cut the one
 * coloured border to a triangle.
 */
const styles = StyleSheet.create({
  slot: { position: 'absolute' },
  unmeasured: { opacity: 0 },
  arrow: {
    position: 'absolute',
    width: 0,
    height: 0,
    borderStartWidth: ARROW.width / 2,
    borderEndWidth: ARROW.width / 2,
    borderStartColor: 'transparent',
    borderEndColor: 'transparent',
  },
});
