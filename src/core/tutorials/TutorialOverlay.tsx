/*
 * Turns the tutorial's state into what lies over the app: the dimming with its hole, and above it
 * either the introduction or the card of the current step. An offer carries its own answer
 * function, while a running tutorial is led through the shared controls. Closing the overlay
 * answers no or stops the tutorial.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { t as textOf } from '../texts/texts';
import { Backdrop } from '../ui/Backdrop';
import { Overlay } from '../ui/Overlay';

import { tutorialControls } from './runTutorial';
import { Spotlight } from './Spotlight';
import { TutorialCard } from './TutorialCard';
import type { TutorialState } from './tutorialState';
import { TutorialIntro } from './TutorialIntro';

/**
 * Added to the top inset for the strip that stops an onScreen tutorial when pressed: an inset of
 * 30 makes it 86 high.
 */
const TITLE_ROW = 56;

/** Dims the app, but for what the tutorial points at. Only the card's buttons can be pressed. */
export function TutorialOverlay({ state }: { state: NonNullable<TutorialState> }) {
  const { width, height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const isIntro = 'answer' in state;
  // Null for an offer and until the first step is ready; the window is then dimmed without a
  // step's card.
  const step = isIntro || state.current === null ? null : state.steps[state.current];
  // While another step is prepared the hole is closed, but the card shown last stays with its
  // buttons.
  return (
    <Overlay
      stays
      label={textOf(step?.title ?? 'tutorial.intro_title')}
      onClose={() => (isIntro ? state.answer(false) : tutorialControls.stop())}
    >
      <View style={[styles.window, { width, height }]}>
        <Spotlight
          spot={isIntro || state.preparing ? null : state.spot}
          padding={step?.padding}
          round={step?.shape === 'circle'}
        />
        {!isIntro && state.onScreen && (
          <View style={{ height: top + TITLE_ROW }}>
            <Backdrop onPress={tutorialControls.stop} />
          </View>
        )}
        {isIntro ? (
          <TutorialIntro onAnswer={state.answer} />
        ) : (
          step && <TutorialCard tutorial={state} step={step} />
        )}
      </View>
    </Overlay>
  );
}

/**
 * Cuts off the spotlight's border, which reaches far beyond the window.
 */
const styles = StyleSheet.create({ window: { overflow: 'hidden' } });
