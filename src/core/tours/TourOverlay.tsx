import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { t as textOf } from '../texts/texts';
import { Backdrop } from '../ui/Backdrop';
import { Overlay } from '../ui/Overlay';

import { tourControls } from './runTour';
import { Spotlight } from './Spotlight';
import { TourCard } from './TourCard';
import type { TourState } from './tourState';
import { TutorialIntro } from './TutorialIntro';

const TITLE_ROW = 56;

/** Dims the app, but for what the tour points at. Only the card's buttons can be pressed. */
export function TourOverlay({ state }: { state: NonNullable<TourState> }) {
  const { width, height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const isIntro = 'answer' in state;
  const step = isIntro || state.current === null ? null : state.steps[state.current];
  return (
    <Overlay
      label={textOf(step?.title ?? 'tutorial.intro_title')}
      onClose={() => (isIntro ? state.answer(false) : tourControls.stop())}
    >
      <View style={[styles.window, { width, height }]}>
        <Spotlight
          spot={isIntro || state.preparing ? null : state.spot}
          padding={step?.padding}
          round={step?.shape === 'circle'}
        />
        {!isIntro && state.onScreen && (
          <View style={{ height: top + TITLE_ROW }}>
            <Backdrop onPress={tourControls.stop} />
          </View>
        )}
        {isIntro ? (
          <TutorialIntro onAnswer={state.answer} />
        ) : (
          step && <TourCard tour={state} step={step} />
        )}
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({ window: { overflow: 'hidden' } });
