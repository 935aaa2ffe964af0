import { clock } from '@/platform/clock/clock';

/** So long may a message take that is translated with care: by way of English, and then checked. */
const LONGEST = 8000;
/** The model reads its task first, which takes as long as so many signs. */
const TASK = 50;

/**
 * How fast this phone translates. A slow one that took its time over each message would fall behind
 * whoever speaks on and on.
 */
export function createReadingPace() {
  /** Milliseconds for a sign, straight into the other language. The first message tells. */
  let perSign = Infinity;

  return {
    allowsCare: ({ length }: string): boolean => 2 * perSign * (TASK + length) <= LONGEST,
    /** Call what it answers whenever there is more of the translation. */
    begin({ length }: string, isStraight: boolean): () => void {
      const begun = clock.running();
      return () => {
        perSign = (clock.running() - begun) / (TASK + length) / (isStraight ? 1 : 2);
      };
    },
  };
}
