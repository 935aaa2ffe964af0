import { clock } from '@/platform/clock/clock';
import { ownModels } from '../recogniser/ownModels';
import {
  ContinuousSpeechSegmenter,
  HELD_SPEECH,
  type SegmentReason,
} from '../words/speechSegmenter';
import { microphoneOn } from './microphoneOn';
import { prepareToHear } from './prepareToHear';
import { isNoSpeech, isSpeechOfflineUnavailableError } from './speechErrors';
import { isListening, openTurn } from './speechService';
import type { CaptureProfile, SpeechTurn } from './speechTurn.types';
import { playRecordingStartCue } from './startCue';
import { deleteFiles, keepTurnAudio, type TurnAudio } from './turnAudio';

const RESTART_AFTER = 400;
const HARD_ERRORS = 3;
/** Whoever talks without a button doesn't see that it has stopped. */
const OPEN_PATIENCE = 8000;
/** Some recognisers report the same words twice. */
const ECHO = 2000;

export interface PushToTalkOptions {
  language?: string;
  profile?: CaptureProfile;
  /** Keeps what was recorded, to find out which language was spoken. */
  keepAudio?: boolean;
  /** Goes on from an earlier press: no tone says that it begins. */
  isQuiet?: boolean;
  onSegment: (text: string, reason: SegmentReason | 'stop') => void;
  /** What was heard and not given out yet; its end may still change. */
  onPending: (pending: string, volatile: string) => void;
  onFinished: (captured: boolean) => void;
  /** The phone can't hear this language now, or the recogniser fails again and again. */
  onUnavailable?: (error: Error) => void;
}

interface Press {
  options: PushToTalkOptions;
  turn: SpeechTurn | null;
  stopping: boolean;
  captured: boolean;
  hardErrors: number;
  failingSince: number;
  lastFinal: { text: string; at: number };
  stopTimer: () => void;
}

/**
 * One press of a talk button, however long: the recogniser is asked again whenever it ends by
 * itself, and what is heard comes in sentences while the traveller still speaks. With `OPEN_SPEECH`
 * it listens to a whole conversation, where a pause ends what somebody says.
 */
export class PushToTalkCapture {
  private press: Press | null = null;
  private audio: TurnAudio | null = null;

  private readonly segmenter: ContinuousSpeechSegmenter;
  private readonly patience: number;

  constructor(speech: typeof HELD_SPEECH = HELD_SPEECH) {
    this.patience = speech.pauseMs ? OPEN_PATIENCE : 0;
    this.segmenter = new ContinuousSpeechSegmenter({
      ...speech,
      onSegment: (text, reason) => this.press && this.deliver(this.press, text, reason),
      onPendingChange: (pending) =>
        this.press?.options.onPending(pending, this.segmenter.getVolatileText()),
    });
  }

  isOpen = (): boolean => this.press !== null;

  /** Ends when the phone listens, or the press is over. */
  async start(options: PushToTalkOptions): Promise<void> {
    if (this.press) return;
    this.segmenter.reset();
    const press: Press = {
      options,
      turn: null,
      stopping: false,
      captured: false,
      hardErrors: 0,
      failingSince: 0,
      lastFinal: { text: '', at: -Infinity },
      stopTimer: () => {},
    };
    this.press = press;
    this.dropAudio();
    // Without the model that tells languages apart the recordings are of no use.
    const keeps = !!options.keepAudio && (await ownModels.whisperDetectorReady());
    if (this.press !== press) return;
    if (keeps) this.audio = keepTurnAudio();
    if (!options.isQuiet) {
      await prepareToHear(options.language ?? 'en-US', options.profile ?? 'translation');
      if (this.press !== press) return;
      await playRecordingStartCue();
    }
    if (this.press === press) await this.listen(press);
    if (this.press === press) microphoneOn.for(press);
  }

  /** The button was released: the press ends once the last words are in. */
  stop(): void {
    const { press } = this;
    if (!press || press.stopping) return;
    press.stopping = true;
    press.stopTimer();
    if (press.turn && !press.turn.isOver()) void press.turn.stop();
    else this.finish(press);
  }

  /** Drops the press. Nobody is called any more. */
  cancel(): void {
    const { press } = this;
    if (!press) return;
    this.press = null;
    microphoneOn.noMore(press);
    press.stopTimer();
    press.turn?.abort();
    this.segmenter.reset();
    this.dropAudio();
  }

  /** The recordings of the last press. Whoever takes them deletes them. */
  takeAudio(): string[] {
    const kept = this.audio?.take() ?? [];
    this.audio = null;
    return kept;
  }

  private dropAudio(): void {
    void deleteFiles(this.takeAudio());
  }

  private async listen(press: Press): Promise<void> {
    const isCurrent = () => this.press === press;
    const { language, profile = 'translation' } = press.options;
    const turn = openTurn({
      language,
      optimizeFor: profile,
      audio: this.audio,
      onPartialResult: ({ text }) => {
        if (!isCurrent()) return;
        press.hardErrors = 0;
        this.segmenter.handlePartial(text);
      },
      onFinalResult: ({ text }) => isCurrent() && this.hearFinal(press, text),
      onRestart: () => isCurrent() && this.segmenter.noteUtteranceRestart(),
      onError: (error) => isCurrent() && this.fail(press, error),
      onEnd: () => isCurrent() && this.goOn(press),
    });
    press.turn = turn;
    try {
      await turn.started;
    } catch (error) {
      if (!isCurrent()) return;
      if (!isSpeechOfflineUnavailableError(error))
        console.error('[PushToTalkCapture] Failed to start recognition:', error);
      press.options.onUnavailable?.(error as Error);
      this.finish(press);
    }
  }

  private hearFinal(press: Press, text: string): void {
    const said = text.trim();
    const { lastFinal } = press;
    const at = clock.running();
    if (said && said === lastFinal.text && at - lastFinal.at < ECHO) return;
    if (said) press.lastFinal = { text: said, at };
    press.hardErrors = 0;
    this.segmenter.handleFinal(text);
  }

  private fail(press: Press, error: Error): void {
    if (isSpeechOfflineUnavailableError(error)) {
      press.options.onUnavailable?.(error);
      press.stopping = true;
    } else if (isNoSpeech(error)) {
      press.hardErrors = 0;
    } else {
      console.error('[PushToTalkCapture] STT error:', error.message);
      if (!press.hardErrors++) press.failingSince = clock.running();
      // What was said into a held button stands there, and says enough.
      const saysEnough = !this.patience && (press.captured || this.segmenter.getPendingText());
      if (this.isLost(press) && !saysEnough) press.options.onUnavailable?.(error);
    }
  }

  /** The recogniser has ended: by itself, or since the button was released. */
  private goOn(press: Press): void {
    this.segmenter.noteUtteranceRestart();
    if (press.stopping || this.isLost(press)) return this.finish(press);
    press.stopTimer = clock.after(RESTART_AFTER, () => {
      // Somebody else may speak to the app by now.
      if (isListening()) this.finish(press);
      else void this.listen(press);
    });
  }

  private isLost({ hardErrors, failingSince }: Press): boolean {
    return hardErrors >= HARD_ERRORS && clock.running() - failingSince >= this.patience;
  }

  private deliver(press: Press, text: string, reason: SegmentReason | 'stop'): void {
    if (!text.trim()) return;
    press.captured = true;
    press.options.onSegment(text.trim(), reason);
  }

  private finish(press: Press): void {
    if (this.press !== press) return;
    microphoneOn.noMore(press);
    press.stopTimer();
    const rest = this.segmenter.drain();
    this.press = null;
    this.deliver(press, rest, 'stop');
    press.options.onFinished(press.captured);
  }
}
