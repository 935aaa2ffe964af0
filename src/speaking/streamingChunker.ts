import { findSentenceCutIndex } from '@/hearing/words/cutPoints';

/** "It is 3." may go on with "5 km": only what comes next tells. */
const MAY_BE_A_NUMBER = /\p{N}\.$/u;
const HAS_WORDS = /[\p{L}\p{N}]/u;

/** Hands out a growing answer sentence by sentence, so that speech starts before the answer ends. */
export class StreamingTtsChunker {
  private spokenPrefix = '';
  /** The answer changed where it had been spoken: nothing that follows would fit. */
  private diverged = false;
  private readonly onChunk: (chunk: string) => void;

  constructor({ onChunk }: { onChunk: (chunk: string) => void }) {
    this.onChunk = onChunk;
  }

  /** Takes the whole answer so far. */
  handlePartial(text: string): void {
    if (this.diverged) return;
    if (!text.startsWith(this.spokenPrefix)) {
      this.diverged = true;
      return;
    }
    const settled = MAY_BE_A_NUMBER.test(text) ? text.slice(0, -1) : text;
    this.handOut(text.slice(0, Math.max(0, findSentenceCutIndex(settled))));
  }

  finish(finalText: string): void {
    if (!this.diverged && finalText.startsWith(this.spokenPrefix)) this.handOut(finalText);
  }

  private handOut(prefix: string): void {
    if (prefix.length <= this.spokenPrefix.length) return;
    const chunk = prefix.slice(this.spokenPrefix.length).trim();
    this.spokenPrefix = prefix;
    if (HAS_WORDS.test(chunk)) this.onChunk(chunk);
  }
}
