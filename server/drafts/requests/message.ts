import type { AskedHours } from '../../planner/days/entry.types';
import type { Diet } from '../../planner/words/lexicon';
import type { StoredDay } from '../../trips/trips';
import type { DraftRun } from '../draftRun';
import type { Order, Place, Read } from '../orders/order';
import type { Token } from '../orders/token';
import type { Language } from '../orders/wordsOf';
import type { Plan, Work } from '../plan';
import type { Fact } from './wishes/facts/fact';
import type { Wish } from './wishes/wishesIn';

/** What a message says, and the plan that its wishes are about. */
export interface Wording {
  text: string;
  said: Token[];
  language: Language;
  plan: Plan;
}

/** What a traveller writes, and the trip that it is about. */
export interface Message extends Pick<Work, 'plan' | 'telling' | 'words' | 'today' | 'newRow'> {
  message: string;
  /** The trip's own days. The request builds on those of the draft. */
  trip: StoredDay[];
  /** The plan before its last change, if there was one. */
  before?: Plan;
  /** What the last message came to, where nothing else has changed the draft since. */
  last?: Said;
  /** They know what it takes away. */
  isSure?: boolean;
  /** What the answer to it has proposed, and they have said "yes" to. */
  offer?: Order;
  /** Its likeliest reading has come to nothing, and this is the next one. */
  isSecond?: boolean;
}

/** The same with its wishes, one or several, and the language that they are written in. */
export interface Heard extends Message {
  wishes: Wish[];
  text: string;
  language: Language;
}

/** The same with what it asks for. Its `words` are those of its own language. */
export interface Understood extends Heard {
  found: Read;
  /** What it tells of hours beside that, as when they land. */
  facts: Fact[];
  /** The plan that it builds on: for "no, Thursday", the one before the last change. */
  base: Plan;
  /** It takes the place of the last change. */
  isInstead: boolean;
  /** A name in it that nobody knows, as it is written. */
  name?: string;
  /** The day that the traveller has before their eyes, from 0. */
  openDay?: number;
}

/** What the last message came to. It stands with the draft until that is changed by other means. */
export interface Said {
  read: Read;
  language?: Language;
  /** The last change of the draft is its own, or one that it was to correct: others can take its place. */
  isDone: boolean;
  /** All that it asks for was so already: "undo that" is about the change before it. */
  isSo?: true;
  /** A name that nobody knew, as it was written: "no, on Wednesday" is about it as well. */
  name?: string;
  /** What it has told beside its wishes: "no, at five" may be when they land. */
  facts?: Fact[];
  /**
   * It would take away much that it doesn't name, it may have been misheard, or the answer has made an `offer`: with
   * a "yes", that is done.
   */
  open?: Pick<Message, 'message' | 'last' | 'offer' | 'isSecond'> & {
    /** Keys of what has to go for it. */
    forRoom?: string[];
  };
  /** What its day has no room for, until something there goes. */
  waiting?: Order;
  /** What was asked last: "and the castle?" asks the same. */
  question?: string;
  /** The one place that the answer has named. */
  told?: Place;
  /** Several that it has named to choose from, in their order. */
  named?: Place[];
  /** What somebody can't or won't eat, as they have told. */
  diets?: Diet[];
  /** Keys of what has been thrown out, by this message or one before it. */
  unwanted?: string[];
  /** What has been asked for of the hours of each day, by its id, also where they were so already. */
  asked?: Record<string, AskedHours>;
}

export interface Answered {
  result: DraftRun['result'];
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
}

export interface Spoken extends Answered {
  said?: Said;
  /** It takes the place of the change before, and is undone together with it. */
  isInstead?: boolean;
}
