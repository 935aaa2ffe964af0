import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import type { Capture } from '@/platform/hearing/voiceCapture.types';
import { ownModels } from '../recogniser/ownModels';
import { startRecording } from '../recogniser/recording';
import type { Hearable, HearingSession, SessionEvents } from './speechTurn.types';
import { deleteFiles } from './turnAudio';

const CLIP = 4000;
/** So many signs count as said, though nobody has paused. */
const LONG = 300;

/** Captions such as "[music]" and marks alone. */
const isSilence = (text: string) =>
  !text.replace(/[[(][^\])]*[\])]/g, '').replace(/[\s.,!?;:、。，！？…♪-]/g, '');

interface Wanted extends Hearable {
  tag: string;
  /** The turn may end while the microphone is switched on. */
  isOver: () => boolean;
}

/**
 * The app's own models hear finished recordings only. The microphone stays on, what it records is
 * cut into clips, and each is heard while the next one is recorded. So nothing is lost while the
 * model loads. Null when the turn has ended.
 */
export async function modelSession(
  wanted: Wanted,
  events: SessionEvents,
): Promise<HearingSession | null> {
  const { profile, isOver } = wanted;
  const capture = await startRecording(
    profile === 'translation-duplex' ? 'communication' : 'recognition',
  );
  if (isOver()) {
    await capture.cancel();
    return null;
  }
  return clips(capture, wanted, events);
}

function clips(capture: Capture, { tag, audio }: Wanted, events: SessionEvents): HearingSession {
  const inOrder = series();
  let said = '';
  let stopping = false;
  let over = false;
  let stopTimer = () => {};

  const end = (error: unknown) => {
    if (over) return;
    over = true;
    stopTimer();
    events.ended(error ? (error instanceof Error ? error : new Error(String(error))) : null);
  };

  const utter = () => {
    if (said) events.final(said, 1);
    said = '';
  };

  async function hear(clip: string | null): Promise<void> {
    if (!clip) return;
    if (over) return void deleteFiles([clip]);
    await audio?.copy(clip);
    const text = (await ownModels.transcribeClip(clip, tag)).trim();
    if (over) return;
    if (isSilence(text)) return utter();
    said = `${said} ${text}`.trim();
    if (said.length >= LONG) utter();
    else if (!stopping) events.partial(said, 1);
  }

  /** Fails the turn, but not before what was recorded until then is heard. */
  async function breakOff(error: unknown): Promise<void> {
    await hear(await capture.stop()).catch(() => undefined);
    if (!over) utter();
    end(error);
  }

  async function orEnd(step: Promise<unknown>): Promise<void> {
    try {
      await step;
    } catch (error) {
      await capture.cancel();
      end(error);
    }
  }

  const rotate = () =>
    inOrder(async () => {
      if (over || stopping) return;
      let clip: string | null;
      try {
        clip = await capture.cut();
      } catch (error) {
        return breakOff(error);
      }
      if (!over && !stopping) stopTimer = clock.after(CLIP, rotate);
      await orEnd(hear(clip));
    });
  void inOrder(() => orEnd(ownModels.initSherpaStt(tag)));
  stopTimer = clock.after(CLIP, rotate);

  return {
    stop() {
      if (over || stopping) return;
      stopping = true;
      stopTimer();
      // The microphone goes off at once, whatever is still being heard.
      const last = capture.stop();
      void inOrder(async () => {
        try {
          await hear(await last);
          if (!over) utter();
          end(null);
        } catch (error) {
          end(error);
        }
      });
    },
    abort() {
      over = true;
      stopTimer();
      void capture.cancel();
    },
  };
}
