import { MAX_LINE_LENGTH } from './limits';

/** Cuts into lines what arrives on one connection, and holds no more than one of them. */
export class LineBuffer {
  private rest = '';
  private poisoned = false;

  /** The lines that this text completes. When the buffer is poisoned after it, none of them counts. */
  feed(text: string): string[] {
    if (this.poisoned) return [];
    const parts = (this.rest + text).split('\n');
    this.rest = parts.pop()!;
    const lines = parts.map((line) => line.replace(/\r$/, ''));
    const tooLong = [...lines, this.rest].findIndex((line) => line.length > MAX_LINE_LENGTH);
    this.poisoned = tooLong >= 0;
    if (this.poisoned) this.rest = '';
    return lines.slice(0, this.poisoned ? tooLong : undefined).filter(Boolean);
  }

  /** Somebody sent a line that is too long: the connection is to be closed. */
  isPoisoned = (): boolean => this.poisoned;

  reset(): void {
    this.rest = '';
    this.poisoned = false;
  }
}
