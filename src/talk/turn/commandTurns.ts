/*
 * Joins the view, the answer voice, the listening and the requests around the shared audio command
 * service, and hands out the actions that drive them. All of them work on the same view object:
 * its store holds what is shown, while `use` and `listen` swap its settings and listener. The
 * callbacks here therefore read `view.settings` and `view.listener` when they run, not when they
 * are created.
 */
import { createAnswerVoice } from '@/speaking/answerVoice';
import type { AudioCommandActions, TurnListener, TurnSettings } from './audioCommand.types';
import { audioCommandService as service } from './audioCommandService';
import { createListening } from './listening';
import { appLanguage, createRequests } from './requests';
import { createTurnView } from './turnView';

/** How the app listens, asks, shows and speaks. */
export function createCommandTurns() {
  const view = createTurnView();
  const voice = createAnswerVoice({
    isMuted: () => !!view.settings.muted,
    isSilenced: () => !!view.settings.isSilent,
    isMicCapturing: () => service.getState() === 'listening',
    subscribe: (listener) => service.onStateChange(() => listener()),
    onChange(isSpeakingAnswer) {
      view.show({ isSpeakingAnswer });
      if (isSpeakingAnswer) view.listener.onAnswerSpeakingStart?.();
      else view.listener.onAnswerSpeakingEnd?.();
    },
  });
  service.onStateChange((state) => view.listener.onStateChange?.(state));
  const listening = createListening(view);
  const requests = createRequests(view, voice);
  const write = (text: string) => view.show({ partialText: text, partialPending: '' });

  const actions: AudioCommandActions = {
    start() {
      // Not awaited, so the phone gets ready to listen without waiting for the voice to have
      // stopped.
      void voice.stop();
      return listening.start();
    },
    stop: () =>
      requests.run(service.stopAndProcess, {
        // A function, because the voice may ask again later: with "en-US" chosen and a correction
        // to "de" in the store by then, it gets "de".
        language: () => view.store.state.languageCorrection?.language ?? view.settings.language,
      }),
    stopToText() {
      // Otherwise a start still waiting for the permission could open the microphone after the
      // text was taken.
      listening.cancel();
      return service.stopToTextWithLanguage();
    },
    submitText(text, { language } = {}) {
      write(text);
      return requests.run((context) => service.processText(text, context), {
        language: () => language ?? appLanguage(),
      });
    },
    cancel() {
      listening.cancel();
      void voice.stop();
      service.cancel();
      write('');
      view.show({ lastResult: null, answerPart: null });
    },
    clearResult: () => view.show({ lastResult: null }),
    requestPermission: listening.askPermission,
    selectTrip: requests.selectTrip,
    selectDestination: requests.selectDestination,
    rerunLastCommand: requests.rerun,
    runMatch(match, text) {
      write(text);
      return requests.runMatch(match);
    },
    stopSpeaking: voice.stop,
    replayAnswer: voice.replay,
    speakText: (text) => voice.say(text, appLanguage()),
  };

  return {
    store: view.store,
    getState: service.getState,
    actions,
    // Replaces the whole object and merges nothing, so a setting left out counts as unset.
    use: (settings: TurnSettings) => void (view.settings = settings),
    /** There is one conversation to be told. */
    listen: (listener: TurnListener) => void (view.listener = listener),
    readPermission: () => listening.askPermission(false),
  };
}

export type CommandTurns = ReturnType<typeof createCommandTurns>;
