import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { say, type Said, tell } from '../planner/words/said';
import type { TextKey, TripWords } from '../planner/words/tripWords';

/** Thrown by a route to answer a failure in the form that the app reads. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    /** What travellers can meet is said to them; all else is a code, or a note for developers. */
    private readonly error: Said | string,
    private readonly more: Record<string, unknown> = {},
  ) {
    super(typeof error === 'string' ? error : error.say);
  }

  bodyIn(words: TripWords) {
    return { error: tell(this.error, words), ...this.more };
  }
}

/** What another phone may have taken away while a traveller still looks at it. */
const GONE: Record<string, TextKey> = {
  Trip: 'trip_gone',
  Day: 'day_gone',
  Stop: 'stop_gone',
  Expense: 'expense_gone',
  Document: 'document_gone',
  Comment: 'comment_gone',
  Tracking: 'tracking_gone',
};

export const notFound = (what: string) => new Refusal(404, say(GONE[what] ?? 'gone'));
