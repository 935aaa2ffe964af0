import { clock } from '@/platform/clock/clock';
import { findSentenceCutIndex, findSmartCutIndex } from './cutPoints';
import { joinChunks } from './joinText';
import { remainderAfterConsumed, significantText } from './remainderAfterConsumed';

/** So many signs must follow the end of a sentence before it is believed. */
const SENTENCE_STABILITY_CHARS = 20;

export type SegmentReason = 'sentence' | 'soft_pause' | 'pause' | 'size' | 'time';

export interface SegmenterOptions {
  /** Silence after which everything is given out; 0 for never. */
  pauseMs: number;
  /** A shorter silence that is enough after a finished sentence of at least so many signs. */
  softPauseMs?: number;
  softPauseMinChars?: number;
  maxChars: number;
  maxSegmentMs: number;
  /** A sentence that ends at this place or later is given out at once; 0 for never. */
  sentenceFlushChars?: number;
  onSegment: (text: string, reason: SegmentReason) => void;
  onPendingChange?: (pending: string) => void;
}

/** How speech is cut while somebody goes on talking. Who holds a button needs no long pause. */
export const HELD_SPEECH = {
  pauseMs: 0,
  softPauseMs: 700,
  softPauseMinChars: 60,
  maxChars: 400,
  maxSegmentMs: 10_000,
  sentenceFlushChars: 160,
};
export const OPEN_SPEECH = { ...HELD_SPEECH, pauseMs: 2500 };

/**
 * Cuts running speech into sentences or so, each as soon as it is safe to act on. A recogniser
 * rewrites what it has heard of an utterance until it is final; what was given out stays given out.
 */
export class ContinuousSpeechSegmenter {
  /** Final, but not given out yet. */
  private committed = '';
  /** What the recogniser now makes of the utterance, and how much of that was taken by a cut. */
  private partial = '';
  private consumed = '';
  private told = { pending: '', volatile: '' };
  /** What stops each of them. */
  private timers: Partial<Record<'pause' | 'softPause' | 'segment', () => void>> = {};

  constructor(private readonly options: SegmenterOptions) {}

  handlePartial(text: string): void {
    if (text === this.partial) return;
    this.partial = text;
    this.changed();
  }

  handleFinal(text: string): void {
    this.settle(text);
    this.changed();
  }

  /** The recogniser begins anew in the middle of a sentence: what it had counts as said. */
  noteUtteranceRestart(): void {
    this.settle(this.partial);
  }

  getVolatileText = () => remainderAfterConsumed(this.partial, this.consumed);

  getPendingText = () => joinChunks(this.committed, this.getVolatileText());

  flush(): void {
    this.give(this.cut(), 'pause');
  }

  /** Hands over what is pending, without giving it out. */
  drain(): string {
    const rest = this.getPendingText();
    this.reset();
    return rest;
  }

  reset(): void {
    this.stopTimers();
    this.committed = this.partial = this.consumed = '';
    this.tell('');
  }

  private settle(text: string): void {
    this.committed = joinChunks(this.committed, remainderAfterConsumed(text, this.consumed));
    this.partial = this.consumed = '';
  }

  private tell(pending: string): void {
    const volatile = this.getVolatileText();
    const { told } = this;
    this.told = { pending, volatile };
    if (told.pending !== pending || told.volatile !== volatile) {
      this.options.onPendingChange?.(pending);
    }
  }

  private changed(): void {
    const before = this.told.pending;
    let pending = this.getPendingText();
    this.tell(pending);
    // The same words again are no new speech: the silence goes on.
    if (pending === before) return;
    const { sentenceFlushChars = 0, maxChars } = this.options;
    const sentence = findSentenceCutIndex(pending);
    if (
      sentenceFlushChars > 0 &&
      sentence >= sentenceFlushChars &&
      this.isSettled(pending, sentence, before)
    ) {
      this.give(this.cut(sentence), 'sentence');
    }
    for (pending = this.getPendingText(); pending.length >= maxChars;) {
      this.give(this.cut(findSmartCutIndex(pending)), 'size');
      pending = this.getPendingText();
    }
    if (pending) this.await();
    else this.stopTimers();
  }

  /** Is what stands before this place final, or at least long unchanged? */
  private isSettled(pending: string, index: number, before: string): boolean {
    if (index <= this.committed.trim().length) return true;
    const said = significantText(pending.slice(0, index));
    return (
      pending.length - index >= SENTENCE_STABILITY_CHARS &&
      !!said &&
      significantText(before).startsWith(said)
    );
  }

  /** Takes what stands before a place, or everything. */
  private cut(index = -1): string {
    const pending = this.getPendingText();
    const end = index > 0 && index < pending.length ? index : pending.length;
    this.stopTimers();
    this.committed = pending.slice(end).trim();
    this.consumed = this.partial;
    this.tell(this.committed);
    if (this.committed) this.await();
    return pending.slice(0, end).trim();
  }

  private give(text: string, reason: SegmentReason): void {
    if (text) this.options.onSegment(text, reason);
  }

  private await(): void {
    const { pauseMs, softPauseMs = 0, softPauseMinChars = 1, maxSegmentMs } = this.options;
    const pending = this.getPendingText();
    const isSentence =
      pending.length >= softPauseMinChars && findSentenceCutIndex(pending) === pending.length;
    const all = (reason: SegmentReason) => () => this.give(this.cut(), reason);
    this.after('pause', pauseMs, all('pause'));
    this.after('softPause', isSentence ? softPauseMs : 0, all('soft_pause'));
    this.timers.segment ??= clock.after(maxSegmentMs, () =>
      this.give(this.cut(findSmartCutIndex(this.getPendingText())), 'time'),
    );
  }

  private after(name: 'pause' | 'softPause', wait: number, then: () => void): void {
    this.timers[name]?.();
    this.timers[name] = wait > 0 ? clock.after(wait, then) : undefined;
  }

  private stopTimers(): void {
    Object.values(this.timers).forEach((stop) => stop?.());
    this.timers = {};
  }
}
