import { lookAtPacksAgain } from '../capability/speechCapability';
import { resetAudioSession } from '../recogniser/audioSession';
import { askForMicrophone } from './askForMicrophone';
import {
  resolveOfflineEngine,
  resolveSttEngine,
  type SpeechEngineChoice,
} from './chooseRecogniser';
import { modelSession } from './modelSession';
import { staysOnPhone } from './prepareToHear';
import { MicrophoneRefusedError, SpeechOfflineUnavailableError, turnError } from './speechErrors';
import type {
  HearingSession,
  SessionEvents,
  SessionFailure,
  SpeechTurn,
  SpeechTurnOptions,
} from './speechTurn.types';
import { systemSession } from './systemSession';

let current: SpeechTurn | null = null;
let heardByOurModel = false;

const wasCancelled = ({ code, message }: SessionFailure) =>
  code === 'aborted' || /aborted/i.test(message);

/**
 * Begins to listen. One turn runs at a time: an earlier one is stopped, and its last words go to
 * whoever began it. Whatever was opened for a turn is closed with it, also when it ends before it
 * has begun: a microphone is never on without one.
 */
export function openTurn(options: SpeechTurnOptions): SpeechTurn {
  const { language: tag = 'en-US', optimizeFor: profile = 'command', audio } = options;
  let session: HearingSession | null = null;
  let over = false;
  let stopping = false;
  let fellBack = false;
  let finish!: () => void;
  const ended = new Promise<void>((done) => (finish = done));

  const close = () => {
    over = true;
    if (current === turn) current = null;
    resetAudioSession();
    finish();
  };
  const end = (error: Error | null) => {
    if (over) return;
    close();
    if (error) options.onError?.(error);
    options.onEnd?.();
  };

  async function open(choice: SpeechEngineChoice): Promise<void> {
    if (over) return;
    if (choice.mode === 'unavailable') throw new SpeechOfflineUnavailableError(tag);
    heardByOurModel = choice.mode === 'sherpa';
    const told = (language: string) => (text: string, confidence: number) => ({
      text,
      confidence,
      language,
    });
    const result = told(heardByOurModel ? tag : tag.split('-')[0]);
    const events: SessionEvents = {
      partial: (text, confidence) => over || options.onPartialResult?.(result(text, confidence)),
      final: (text, confidence) => over || options.onFinalResult?.(result(text, confidence)),
      restarted: () => options.onRestart?.(),
      ended: (error) => void after(choice, error),
    };
    session =
      choice.mode === 'native'
        ? systemSession({ locale: choice.lang, onDevice: choice.onDevice, profile, audio }, events)
        : await modelSession({ tag, profile, audio, isOver: () => over }, events);
    // It was stopped in the moment in which the microphone went on.
    if (over) session?.abort();
  }

  /** A turn whose network or pack is missing goes on with what the phone has, once. */
  async function after(choice: SpeechEngineChoice, error: SessionFailure | null): Promise<void> {
    session = null;
    if (over) return;
    if (!error || wasCancelled(error)) return end(null);
    const isMissing = choice.mode === 'native' && error.code === 'language-not-supported';
    if (isMissing) lookAtPacksAgain();
    const canGoOn =
      choice.mode === 'native' &&
      (choice.onDevice ? isMissing : error.code === 'network') &&
      !fellBack &&
      !stopping;
    if (!canGoOn) return end(turnError(tag, error));
    fellBack = true;
    try {
      const other = await resolveOfflineEngine(tag, { skipPlatform: isMissing });
      console.log(`[STT] ${error.code} mid-turn — continuing offline on ${other.mode}`);
      if (!over) options.onRestart?.();
      await open(other);
    } catch (failed) {
      end(turnError(tag, failed));
    }
  }

  async function begin(): Promise<void> {
    if (!(await askForMicrophone())) throw new MicrophoneRefusedError();
    if (over) return;
    await open(await resolveSttEngine(tag, staysOnPhone(profile)));
  }

  const before = current;
  const turn: SpeechTurn = {
    started: Promise.resolve(),
    isOver: () => over,
    stop() {
      if (!over && !stopping) {
        stopping = true;
        if (session) session.stop();
        // It has not begun yet: what is being opened for it is closed again.
        else end(null);
      }
      return ended;
    },
    abort() {
      if (over) return;
      close();
      session?.abort();
    },
  };
  current = turn;
  void before?.stop();
  turn.started = begin().catch((error) => {
    if (over) return;
    close();
    throw turnError(tag, error);
  });
  return turn;
}

export const startListening = (options: SpeechTurnOptions): Promise<void> =>
  openTurn(options).started;

/** Ends with the turn, when its last words are in. */
export const stopListening = async (): Promise<void> => current?.stop();

export const abortListening = (): void => current?.abort();

export const isListening = (): boolean => current !== null;

/** The app's own models make more mistakes: translations made of them are marked. */
export const lastTurnHeardByOurModel = (): boolean => heardByOurModel;
