import { clock } from '@/platform/clock/clock';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import type { Hearing, HearingError } from '@/platform/hearing/systemRecogniser.types';
import { emitMicLevel } from '../recogniser/micLevel';
import { isNoSpeech } from './speechErrors';
import { getSpeechContextStrings, refreshSpeechContext } from './speechContext';
import type { Hearable, HearingSession, SessionEvents, SessionFailure } from './speechTurn.types';
import { deleteFiles } from './turnAudio';

const RESTARTS = 5;
const RESTART_AFTER = 300;
/** How long the phone may take for the last words. */
const LAST_WORDS = 5000;

const failure = ({ code, message }: HearingError): SessionFailure =>
  Object.assign(new Error(message || code), { code });

interface Wanted extends Hearable {
  locale: string;
  onDevice: boolean;
}

/** The phone's own recogniser. When it hears nobody it gives up: then it is asked again. */
export function systemSession(
  { locale, onDevice, profile, audio }: Wanted,
  events: SessionEvents,
): HearingSession {
  let restarts = 0;
  let stopping = false;
  let over = false;
  let hearing: Hearing | null = null;
  let stopTimer = () => {};

  const end = (error: SessionFailure | null) => {
    if (over) return;
    over = true;
    stopTimer();
    emitMicLevel(0);
    events.ended(error);
  };

  const listen = () => {
    let error: HearingError | null = null;
    void refreshSpeechContext();
    hearing = systemRecogniser.start(
      {
        locale,
        onDevice,
        partial: true,
        continuous: true,
        phrases: getSpeechContextStrings(),
        silence: profile === 'translation-duplex' ? 2000 : 3000,
        keepSound: !!audio,
      },
      {
        result({ text, confidence, final }) {
          restarts = 0;
          if (!over) events[final ? 'final' : 'partial'](text, confidence ?? 0.9);
        },
        level: emitMicLevel,
        sound: (file) => (audio ? audio.add(file) : void deleteFiles([file])),
        error: (what) => (error = what),
        end() {
          hearing = null;
          if (over) return;
          if (!error || stopping) return end(error && !isNoSpeech(error) ? failure(error) : null);
          if (!isNoSpeech(error) || restarts >= RESTARTS) return end(failure(error));
          restarts++;
          events.restarted();
          stopTimer = clock.after(RESTART_AFTER, listen);
        },
      },
    );
  };
  listen();

  return {
    stop() {
      if (over || stopping) return;
      stopping = true;
      stopTimer();
      if (!hearing) return end(null);
      stopTimer = clock.after(LAST_WORDS, () => {
        hearing?.abort();
        end(null);
      });
      hearing.stop();
    },
    abort() {
      over = true;
      stopTimer();
      hearing?.abort();
      emitMicLevel(0);
    },
  };
}
