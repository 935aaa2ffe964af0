import { clock } from '../clock/clock';
import type {
  Hearing,
  HearingEvents,
  HearingOptions,
  SystemRecogniser,
} from './systemRecogniser.types';

export type OpenHearing = (options: HearingOptions, events: Required<HearingEvents>) => Hearing;

/** How long a recogniser that was stopped may take for its last words. */
const PATIENCE = 3000;

interface Turn extends Hearing {
  ended: Promise<void>;
  isOver(): boolean;
  begin(): void;
  makeWay(): void;
}

function newTurn(open: OpenHearing, options: HearingOptions, events: HearingEvents): Turn {
  let running: Hearing | null = null;
  let over = false;
  let stopped = false;
  let aborted = false;
  let finish!: () => void;
  const ended = new Promise<void>((done) => (finish = done));
  const end = () => {
    if (over) return;
    over = true;
    events.end?.();
    finish();
  };
  const unlessOver =
    <T>(tell?: (value: T) => void) =>
    (value: T) => {
      if (!over && !aborted) tell?.(value);
    };
  const turn: Turn = {
    ended,
    isOver: () => over,
    begin() {
      if (over) return;
      const heard: Required<HearingEvents> = {
        result: unlessOver(events.result),
        error: unlessOver(events.error),
        level: unlessOver(events.level),
        sound: (file) => events.sound?.(file),
        end,
      };
      try {
        running = open(options, heard);
      } catch (error) {
        heard.error({ code: 'client', message: String((error as Error)?.message ?? error) });
        end();
      }
    },
    stop() {
      stopped = true;
      if (running) running.stop();
      else queueMicrotask(end);
    },
    abort() {
      aborted = true;
      if (running) running.abort();
      else queueMicrotask(end);
    },
    makeWay() {
      if (!stopped) turn.abort();
      const giveUp = clock.after(PATIENCE, () => {
        turn.abort();
        end();
      });
      void ended.then(giveUp);
    },
  };
  return turn;
}

/**
 * The phone hears one thing at a time and tells everybody. Here the next hearing begins once the one
 * before has ended, so that no word reaches the wrong one.
 */
export function oneHearingAtATime(open: OpenHearing): SystemRecogniser['start'] {
  let last: Turn | null = null;
  return (options, events) => {
    const before = last;
    const turn = newTurn(open, options, events);
    last = turn;
    if (!before || before.isOver()) turn.begin();
    else {
      before.makeWay();
      void before.ended.then(turn.begin);
    }
    return turn;
  };
}
