import { createAnswerVoice } from '@/speaking/answerVoice';
import type { AudioCommandActions } from './audioCommand.types';
import { audioCommandService as service } from './audioCommandService';
import { createListening } from './listening';
import { createRequests } from './requests';
import { createTurnView, type CommandTurnsOptions } from './turnView';

/** How one screen listens, asks, shows and speaks. */
export function createCommandTurns() {
  const view = createTurnView();
  const voice = createAnswerVoice({
    isMuted: () => !!view.options.muted,
    isSilenced: () => !!view.options.isSilent,
    isMicCapturing: () => service.getState() === 'listening',
    subscribe: (listener) => service.onStateChange(() => listener()),
    onChange(isSpeakingAnswer) {
      view.show({ isSpeakingAnswer });
      if (isSpeakingAnswer) view.options.onAnswerSpeakingStart?.();
      else view.options.onAnswerSpeakingEnd?.();
    },
  });
  const listening = createListening(view);
  const requests = createRequests(view, voice);
  const write = (text: string) => view.show({ partialText: text, partialPending: '' });

  const actions: AudioCommandActions = {
    start() {
      void voice.stop();
      return listening.start();
    },
    stop: () =>
      requests.run(service.stopAndProcess, {
        language: () => view.store.state.languageCorrection?.language ?? view.options.language,
      }),
    stopToText: service.stopToTextWithLanguage,
    submitText(text, { language } = {}) {
      write(text);
      return requests.run((context) => service.processText(text, context), {
        language: () => language ?? view.options.language,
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
    speakText: (text) => voice.say(text, view.options.language),
  };

  return {
    store: view.store,
    actions,
    /** Takes what the screen hands over now. */
    use: (options: CommandTurnsOptions) => void (view.options = options),
    readPermission: () => listening.askPermission(false),
  };
}
