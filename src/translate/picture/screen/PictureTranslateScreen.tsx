/*
 * Lays out the picture screen: the languages on top, the result in the middle and the capture
 * buttons below. usePictureScreen gives one object with the state, the languages and the actions,
 * and it is handed down so that the parts draw from the same state and call the same actions. In a
 * split view the photo has a column beside the text; otherwise it scrolls above the text. An error
 * stands first in the scrolled column in both layouts.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { startPageTutorial, usePageTutorial } from '@/core/tutorials/pageTutorial';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { IconButton } from '@/core/ui/IconButton';
import { TABLET_MAX_CONTENT_WIDTH } from '@/core/ui/layout';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { useColors } from '@/core/ui/useColors';
import { useSplitView } from '@/core/ui/useLayout';

import { SoundButton } from '../../lines/SoundButton';
import { pictureTranslationService } from '../run/pictureTranslationService';
import { CaptureButtons } from './CaptureButtons';
import { PhotoError } from './PhotoError';
import { PhotoSide } from './PhotoSide';
import { PictureLanguageBar } from './PictureLanguageBar';
import { pictureTexts } from './pictureTexts';
import { pictureTutorial } from './pictureTutorial';
import { TextSide } from './TextSide';
import { usePictureScreen } from './usePictureScreen';

/** A menu, a sign or a letter: photographed, and read in one's own language. */
export function PictureTranslateScreen() {
  const t = useTexts(pictureTexts);
  const { colors } = useColors();
  // Added to the padding under the capture buttons. They stand outside the ScrollView at the lower
  // edge, where the system's own bar could otherwise cover them.
  const { bottom } = useSafeAreaInsets();
  const { isSplitView: isWide } = useSplitView();
  const screen = usePictureScreen();
  const { state, languages } = screen;
  usePageTutorial(pictureTutorial, !state.isProcessing);
  // Empty until the ScrollView is mounted, hence the optional call in the effect.
  const scroll = useRef<ScrollView>(null);
  // An error appears at the top of the scrolled column, and in a single column so does the photo
  // being translated. Someone who has scrolled down to read would miss both.
  const hasNews = state.isProcessing || state.step === 'error';
  // Runs when hasNews changes and not with each streamed text, so one can scroll freely during a
  // run. From false to true it scrolls up; a run that goes straight over into an error leaves the
  // value true and the position as it is.
  useEffect(() => {
    if (hasNews) scroll.current?.scrollTo({ y: 0 });
  }, [hasNews]);
  // Screen's own scrolling and padding are switched off: only the result scrolls, and the lines
  // between the areas can reach the edges.
  return (
    <Screen
      back
      title={t('picture_translate.title')}
      scroll={false}
      padded={false}
      overTab={false}
      maxWidth={TABLET_MAX_CONTENT_WIDTH}
      actions={
        <>
          <TutorialHelpButton onPress={() => void startPageTutorial(pictureTutorial)} />
          <SoundButton
            isMuted={state.streamTtsMuted}
            onPress={pictureTranslationService.toggleStreamTtsMuted}
          />
          <IconButton
            icon="history"
            label={t('picture_translate.history')}
            onPress={() => void pushOnce('/translation-history?tab=picture')}
          />
        </>
      }
    >
      <TutorialTarget name="picture.languages" style={styles.languages}>
        <PictureLanguageBar languages={languages} onChoose={screen.choose} />
      </TutorialTarget>
      <View style={styles.columns}>
        {isWide && (
          <View style={[styles.photo, { borderColor: colors.separator }]}>
            <PhotoSide isWide screen={screen} />
          </View>
        )}
        <View style={styles.column}>
          <TutorialTarget name="picture.result" style={styles.column}>
            <ScrollView ref={scroll} contentContainerStyle={styles.content}>
              {state.step === 'error' && <PhotoError state={state} languages={languages} />}
              {!isWide && <PhotoSide isWide={false} screen={screen} />}
              <TextSide isWide={isWide} screen={screen} />
            </ScrollView>
          </TutorialTarget>
          <TutorialTarget
            name="picture.capture"
            style={[
              styles.capture,
              { paddingBottom: bottom + space.m, borderTopColor: colors.separator },
            ]}
          >
            <CaptureButtons screen={screen} />
          </TutorialTarget>
        </View>
      </View>
    </Screen>
  );
}

/**
 * column is used twice, for the text half and for the target around the ScrollView. Both need
 * flex: 1, so that the result takes the height the capture buttons leave. borderEndWidth keeps the
 * line between the two columns in right-to-left layouts too.
 */
const styles = StyleSheet.create({
  languages: { paddingHorizontal: space.l, paddingBottom: space.s },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
  photo: {
    flex: 1,
    justifyContent: 'center',
    padding: space.l,
    borderEndWidth: StyleSheet.hairlineWidth,
  },
  content: { gap: space.l, padding: space.l },
  capture: {
    paddingTop: space.m,
    paddingHorizontal: space.l,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
