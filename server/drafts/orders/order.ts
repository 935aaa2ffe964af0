import type { Token } from './token';

/** A place of the guide or a stop of the plan, by its key. */
export interface Place {
  key: string;
  name: string;
}

export type Meal = 'lunch' | 'dinner';
/** As the sun rises or sets, after dark, or before it is. */
export type Sun = 'rise' | 'set' | 'dark' | 'light';
export type Part = 'forenoon' | 'afternoon' | 'evening';

/** What a request is about. */
export type What =
  | { place: Place }
  | { meal: Meal }
  /**
   * A kind of sights, or "stop" for whichever; `nth` from 1, and from -1 backwards, or those that a day has `over`
   * so many.
   */
  | { kind: string; nth?: number; count?: number; over?: number }
  /** Wherever one eats. */
  | 'tables'
  | 'all';

/** When something shall be; what isn't said stays as near as can be to what it was. */
export interface When {
  /** In minutes after midnight. */
  at?: number;
  /** "By eight at the latest", "not before ten" */
  limit?: 'latest' | 'earliest';
  /** Minutes later than planned, or earlier. */
  by?: number;
  part?: Part;
  sun?: Sun;
  beside?: { side: 'before' | 'after'; what: What };
  edge?: 'first' | 'last';
  /** They have tickets for that hour. */
  isBooked?: true;
}

/** From 0; null where the plan says it, or for the whole trip. */
export type Days = number[] | null;

/** What we understand and never do to a plan; the traveller is told why. */
export type Refused = 'towns' | 'length' | 'hotel' | 'breakfast' | 'flights';

/** What becomes of a plan. */
export type Order = { days: Days } & (
  | {
      do: 'put';
      what: What[];
      when?: When;
      instead?: What[];
      near?: What | 'hotel';
      /** They have a table for that meal at a house that no guide knows; empty where friends cook for them. */
      house?: string;
      /** "At seven one morning" */
      isOnce?: true;
    }
  /** Its hours may have to stay free: "leave out the palace, and keep that time for souvenirs". */
  | {
      do: 'drop';
      what: What[];
      part?: Part;
      /** "No museums after five" */
      from?: number;
      but?: What[];
      isFree?: true;
      /** It only gives way, and isn't unwanted: "Thursday by the sea". */
      isForOther?: true;
    }
  | { do: 'swap'; what?: What[] }
  /**
   * Another table, for one meal or for all: `like` says how it is to be, or which kitchen it has. "Street food + water"
   * is both, and what counts most comes first.
   */
  | {
      do: 'eat';
      meal?: Meal;
      like: string;
      at?: number;
      instead?: What[];
      /** "Pizza for lunch, somewhere near the Accademia" */
      near?: What | 'hotel';
    }
  /** Where it `isOnce`, as "two free hours for shopping", any one day will do. */
  | {
      do: 'free';
      part?: Part;
      minutes?: number;
      from?: number;
      to?: number;
      after?: What;
      isOnce?: true;
      /** A class or a tour, as they call it: the guide has none, and they book it themselves. */
      activity?: string;
    }
  /** So many minutes in all, or so many more or less than planned. */
  | {
      do: 'stay';
      what: What[];
      minutes?: number;
      by?: number;
      /** "From one to four": it begins no sooner for that. */
      isThen?: true;
    }
  /** Without minutes, a day begins as late as it has room for. */
  | {
      do: 'day';
      begins?: number;
      /** Who sleeps in until ten doesn't mind a day that begins at eleven. */
      isNotBefore?: boolean;
      /** One of all days: the one on which they land begins no earlier. */
      isEach?: true;
      ends?: number;
      edge?: 'begin' | 'end';
      by?: number;
      isOnce?: true;
      /** They go home then: nobody has dinner there. */
      isLeaving?: true;
    }
  /**
   * A calmer day may have been said to have room for so many sights at `most`, or to give one `to` another day, or to
   * any of some. What is too much about it may be its hills.
   */
  | {
      do: 'ease';
      like: 'calm' | 'full' | 'walk' | 'cheap' | 'indoors';
      part?: Part;
      most?: number;
      to?: number[];
      isFlat?: true;
      isOnce?: true;
    }
  | { do: 'keep'; what?: What[]; part?: Part }
  | { do: 'trip'; by?: number; begins?: string }
  | { do: 'undo' }
  | { do: 'refuse'; why: Refused }
);

export interface Which {
  about: 'which';
  said: string;
  of: { place: Place; day: number }[];
}

/** Why nothing can be done yet. */
export type Ask =
  /** The name of something that nobody knows, in plain letters; it `isNew` where it was to be added. */
  | { about: 'word'; said: string; isNew?: boolean }
  /** "The museum", where the plan has several. */
  | Which
  | { about: 'day' }
  /** It shall be at another time, and nobody knows at which. */
  | { about: 'when' }
  | { about: 'what' };

/** What a message asks for: all of it, or a question. No orders: it only asks, tells or praises. */
export type Read = {
  /** What was understood, part by part, for the next message to go on from. */
  said: Token[][];
  /** The same as the next message goes on from it. */
  goesOn?: Token[];
  /** This stands in place of what the message before asked for: "No, Thursday". */
  isInstead?: true;
  /** Which one was asked for, and has been answered: "no, the other one" asks again. */
  asked?: Which;
  /** It was only proposed: who wants the same once more takes nothing back. */
  isProposed?: true;
  /** What was meant most likely, where that has to be asked: with "both", it is. */
  guess?: Token[];
  /** The day on which the sight stood that it was about: "and begin at ten that day", though it may be gone. */
  on?: number[];
} & (
  | { orders: Order[] }
  | {
      ask: Ask;
      /** What else is asked for, and needn't wait for that. */
      rest?: Order[];
      /** What was to make room for what nobody knows. */
      old?: What[];
      /** Other things are wanted as well, and done with the answer. */
      isMore?: true;
    }
);
