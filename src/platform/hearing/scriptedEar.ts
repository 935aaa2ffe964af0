import { clock } from '../clock/clock';
import type { OpenHearing } from './oneHearing';
import type { HearingError } from './systemRecogniser.types';

/** What somebody says, or what goes wrong meanwhile. */
type Said = string | { error: string; message?: string };

/** Milliseconds that a word takes. */
const WORD = 120;

interface Listener {
  say(said: Said): void;
}

/** Hears what it is told, word by word. It stands in for a recogniser where there is none. */
export function scriptedEar() {
  const waiting: Said[] = [];
  let listener: Listener | null = null;

  const open: OpenHearing = ({ partial, continuous }, events) => {
    let words: string[] = [];
    let heard = 0;
    let next: (() => void) | null = null;
    const coming: Said[] = [];

    const quiet = () => {
      next?.();
      next = null;
      words = [];
    };
    const end = () => {
      quiet();
      if (listener === self) listener = null;
      clock.after(0, events.end);
    };
    const finalWords = () => {
      const text = words.join(' ');
      quiet();
      if (text) events.result({ text, confidence: 0.9, final: true });
    };
    const fail = ({ code, message }: HearingError) => {
      events.error({ code, message });
      end();
    };
    const word = () => {
      next = null;
      heard++;
      events.level(0.4 + 0.4 * (heard % 2));
      if (heard < words.length) {
        if (partial)
          events.result({ text: words.slice(0, heard).join(' '), confidence: null, final: false });
        next = clock.after(WORD, word);
        return;
      }
      events.level(0);
      finalWords();
      if (!continuous) {
        waiting.push(...coming);
        return end();
      }
      const following = coming.shift();
      if (following !== undefined) self.say(following);
    };
    const self: Listener = {
      say(said) {
        // What goes wrong doesn't wait for the end of a sentence.
        if (typeof said !== 'string')
          return fail({ code: said.error, message: said.message ?? said.error });
        if (next) return void coming.push(said);
        words = said.split(' ').filter(Boolean);
        heard = 0;
        next = clock.after(WORD, word);
      },
    };
    listener = self;
    waiting.splice(0).forEach(self.say);
    return {
      stop() {
        if (listener !== self) return;
        finalWords();
        end();
      },
      abort: () => void (listener === self && end()),
    };
  };

  return {
    open,
    /** Said now, or at the next hearing when nobody listens. */
    say: (said: Said): void => (listener ? listener.say(said) : void waiting.push(said)),
    isWaiting: () => waiting.length > 0,
  };
}
