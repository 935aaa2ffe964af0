/*
 * Puts together the screen on which two sides talk through one phone. The live service's state
 * arrives through useLiveTranslation; together with the offline voices of both sides it feeds
 * liveControls, which settles how the buttons look and whether they can be pressed. Presses go
 * back to the service or set the one sheet that is open. Microphone and guide both call
 * ensureSession before they start anything, and a changed pair is saved after the service has
 * taken it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { assistantName } from '@/assistant/assistantModels';
import { llmWarmup } from '@/assistant/loadedModel';
import { assistantSheet } from '@/assistant/sheet/openAssistants';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { startPageTutorial, usePageTutorial } from '@/core/tutorials/pageTutorial';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { Banner } from '@/core/ui/Banner';
import { IconButton } from '@/core/ui/IconButton';
import { TABLET_MAX_CONTENT_WIDTH } from '@/core/ui/layout';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { useColors } from '@/core/ui/useColors';
import { useSplitView } from '@/core/ui/useLayout';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { useSilentMode } from '@/speaking/useSilentMode';
import type { Speaker, TranslationTurn } from '@/translate/kept/liveSession.types';
import { LanguageBar } from '@/translate/lines/LanguageBar';
import { SoundButton } from '@/translate/lines/SoundButton';
import { speakText } from '@/translate/lines/speakText';

import { liveTranslationService as live } from '../liveTranslationService';
import { useLiveTranslation } from '../useLiveTranslation';
import { Conversation } from './Conversation';
import { rememberLanguages } from './LanguageChoice';
import { liveControls } from './liveControls';
import { type LiveSheet, LiveSheets } from './LiveSheets';
import { liveTexts } from './liveTexts';
import { liveTutorial } from './liveTutorial';
import { MicrophoneArea } from './MicrophoneArea';
import { languageOf, SIDES } from './sides';
import { type AskedConversation, useAssistantQuestion, useLiveSession } from './useLiveSession';
import { useVoiceOfflineSides } from './useVoiceOfflineSides';

type Props = AskedConversation & {
  /** Who wants to write at once. What they want to say stands there already. */
  keyboard?: string;
  /** Whom to call, where something may be wrong. */
  numbers?: string;
};

/** Two people who share no language talk through one phone. */
export function LiveTranslateScreen({ keyboard, say, numbers, ...languages }: Props) {
  const t = useTexts(liveTexts);
  const { colors } = useColors();
  const { bottom } = useSafeAreaInsets();
  const { isSplitView: wide } = useSplitView();
  const { online } = useNetworkState();
  const { isSilent } = useSilentMode();
  const { activeModel } = useAssistantModels();
  const isWarming = useStore(llmWarmup) === 'warming';
  const state = useLiveTranslation();
  // needsDownload can turn false while the voice sheet is open. The check below then closes the
  // sheet during the render; with the sheet gone its condition no longer holds, so it doesn't
  // loop.
  const voices = useVoiceOfflineSides(state, online);
  const controls = liveControls(state, voices);
  // keyboard is a plain string, so it counts only when it names a side: 'user' opens the typing
  // sheet for that side, while 'abc' gives undefined and no sheet.
  const writer = SIDES.find((side) => side === keyboard);
  // One value serves all the sheets, so opening one replaces another. The writer sets only the
  // starting value: a later change of keyboard opens nothing.
  const [sheet, setSheet] = useState<LiveSheet | null>(
    writer ? { kind: 'typing', side: writer } : null,
  );
  // say takes one of two ways, not both. With keyboard 'user' and say 'thank you', the words
  // become a draft in the field and the session gets undefined. Without a writer they go to the
  // session.
  useLiveSession({ ...languages, say: writer ? undefined : say }, isSilent);
  useAssistantQuestion(!!state.needsAssistantDownload);
  // The store may hold nothing, which counts as closed.
  const choosesAssistant = useStore(assistantSheet, (assistants) => !!assistants?.open);
  // The tutorial points at targets on this screen, which an open sheet would cover, so it waits
  // for both kinds of sheet to be gone.
  usePageTutorial(liveTutorial, !sheet && !choosesAssistant);
  // The voice has come, or the network has gone.
  if (sheet?.kind === 'voice' && !voices[sheet.side].needsDownload) setSheet(null);

  // The order of the checks gives a press its meaning. During 'listening_user' a press on the
  // user's side stops the listening, while one on the other side passes the first check and ends
  // at the second, because the turn isn't idle.
  function pressMic(side: Speaker): void {
    if (state.turnState === `listening_${side}`) return live.stopListening();
    if (state.turnState !== 'idle') return;
    // Stands before ensureSession, so being asked to download a voice doesn't begin a session.
    if (voices[side].needsDownload) return setSheet({ kind: 'voice', side });
    live.ensureSession();
    void (side === 'user' ? live.startListeningUser() : live.startListeningOther());
  }

  function pressGuide(): void {
    // Guide mode hears the other side, so only that voice matters. The check guards switching it
    // on; while the mode is on, a press goes straight to the toggle, so a missing voice can't keep
    // anyone in it.
    if (!state.guideMode && voices.other.needsDownload)
      return setSheet({ kind: 'voice', side: 'other' });
    live.ensureSession();
    void live.toggleGuideMode();
  }

  function replay({ translatedText, targetLanguage }: TranslationTurn): void {
    // On a silent phone the press brings an explanation instead of speech. ttsMuted isn't checked
    // in this function.
    if (isSilent) return tellPhoneIsSilent();
    // A failure ends here as a warning in the console. Nobody awaits replay, so without the catch
    // it would be an unhandled rejection.
    speakText(translatedText, targetLanguage).catch((error) =>
      console.warn('[LiveTranslate] Nothing was read aloud:', error),
    );
  }

  // Shapes one side for the language bar. The key of the label is built from the side: 'user'
  // gives live_translate.your_language and 'other' gives live_translate.their_language.
  const sideOf = (side: Speaker) => ({
    language: languageOf(side, state),
    label: t(`live_translate.${side === 'user' ? 'your' : 'their'}_language`),
    onPress: () => setSheet({ kind: 'language', side }),
  });
  // LiveSheets reads draft only as the starting value of its own state, so the new draft object
  // made in each render doesn't overwrite what was typed since. Its busy flag is the keyboard's
  // disabled flag, so the sheet and the keyboard buttons follow one rule.
  return (
    <Screen
      back
      title={t('live_translate.title')}
      scroll={false}
      padded={false}
      overTab={false}
      maxWidth={TABLET_MAX_CONTENT_WIDTH}
      actions={
        <>
          <TutorialHelpButton onPress={() => void startPageTutorial(liveTutorial)} />
          <SoundButton isMuted={state.ttsMuted} onPress={live.toggleTtsMuted} />
          <IconButton
            icon="history"
            label={t('live_translate.history')}
            onPress={() => void pushOnce('/translation-history?tab=live')}
          />
        </>
      }
    >
      <TutorialTarget name="live.languages" style={styles.languages}>
        <LanguageBar
          sides={[sideOf('other'), sideOf('user')]}
          onSwap={() => {
            // The swap has to come first: rememberLanguages reads the pair back from the service,
            // and in the other order it would save the old one.
            live.swapLanguages();
            rememberLanguages();
          }}
        />
      </TutorialTarget>
      {!!numbers && (
        <View style={styles.banner}>
          <Banner icon="shield" text={numbers} />
        </View>
      )}
      {state.guideMode && (
        <View style={styles.banner}>
          <Banner
            kind="error"
            icon={state.ttsMuted ? 'document' : 'message'}
            text={t(`live_translate.guide_mode_active${state.ttsMuted ? '_silent' : ''}`)}
          />
        </View>
      )}
      <TutorialTarget name="live.conversation" style={styles.conversation}>
        <Conversation
          state={state}
          voices={voices}
          wide={wide}
          writes={sheet?.kind === 'typing'}
          isSilent={isSilent}
          warming={isWarming && activeModel !== 'none' ? assistantName(activeModel) : null}
          translatesOffline={!online && activeModel !== 'none'}
          onReplay={replay}
          onType={(side) => setSheet({ kind: 'typing', side })}
        />
      </TutorialTarget>
      <TutorialTarget
        name="live.microphones"
        style={[
          styles.microphones,
          {
            paddingBottom: bottom + space.m,
            backgroundColor: colors.cardBackground,
            borderTopColor: colors.separator,
          },
        ]}
      >
        <MicrophoneArea
          state={state}
          controls={controls}
          wide={wide}
          onMic={pressMic}
          onKeyboard={(side) => setSheet({ kind: 'typing', side })}
          onGuide={pressGuide}
        />
      </TutorialTarget>
      <LiveSheets
        sheet={sheet}
        show={setSheet}
        draft={writer && say ? { [writer]: say } : undefined}
        state={state}
        online={online}
        busy={controls.keyboard.disabled}
      />
    </Screen>
  );
}

/**
 * With flex 1 the conversation takes the height that the language bar, the banners and the
 * microphones leave.
 */
const styles = StyleSheet.create({
  languages: { paddingHorizontal: space.l, paddingBottom: space.s },
  conversation: { flex: 1 },
  banner: { paddingHorizontal: space.l, paddingBottom: space.s },
  microphones: {
    paddingTop: space.m,
    paddingHorizontal: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
