import type { VoiceCommandType } from '@/records/voiceCommand';
import assistantNames from './assistantNames.json';
import { readNumber } from './parseSpokenDay';
import { anyPhrase, BLANK, type Phrase, type WordLists } from './phrases';

/** How travellers ask for things in one language. */
export interface Words {
  /** How long a trip is: the days of each phrase or, with "#", of one. */
  spans: Record<Phrase, number>;
  /**
   * Words that the phrases name in "<>", and some that are looked for by themselves: "before" and
   * "after" stand around names, "aside" on either side; "no" refuses,
   * "asking" only wants to know and "politely" doesn't, "bareChange" says which trip but not what.
   */
  lists: WordLists;
  /** Phrases that ask for a command. The first row that fits decides. */
  rows: {
    to: string;
    says: Phrase[];
    /** With one of these, the request is none for this row. */
    unless?: Phrase[];
    args?: Record<string, unknown>;
    /** "I want to go to …", which can mean a walk or a trip. */
    wish?: boolean;
    /** It reads refusals and cancellations too: "skip the museum", "never mind". */
    hearsNo?: boolean;
  }[];
}

export interface Row {
  to: VoiceCommandType;
  says: RegExp[];
  unless: RegExp;
  args: Record<string, unknown>;
  isWish: boolean;
  hearsNo: boolean;
}

export interface Language {
  rows: Row[];
  list: (name: string) => RegExp;
  /** Words that stand around a name, at its begin and at its end. */
  before: RegExp;
  after: RegExp;
  daysIn: (text: string) => number | undefined;
  /** The day of the week that is named, from 0 for Monday, or -1. */
  weekdayIn: (text: string) => number;
}

function spanReader({ spans, lists }: Words) {
  const numbers = (lists.number ?? []).map((phrase) => anyPhrase([phrase]));
  const numberIn = (text: string): number => {
    const digits = /\d+/.exec(text)?.[0] ?? text;
    return readNumber(digits) ?? numbers.findIndex((number) => number.test(text)) + 1;
  };
  const patterns = Object.entries(spans).map(([phrase, days]) => ({
    pattern: anyPhrase([phrase], lists),
    daysIn: (span: string) => days * (phrase.includes('#') ? numberIn(span) : 1),
  }));
  return (text: string): number | undefined => {
    for (const { pattern, daysIn } of patterns) {
      const found = pattern.exec(text);
      if (found) return daysIn(found[0]) || undefined;
    }
    return undefined;
  };
}

/** Their answers tell of days such as "today" and "friday", and of no date. */
const isOfDay = (to: string, about: unknown) =>
  to === 'WhereAreWeGoing' || /^(hours|weather|lunch|dinner|meals)$/.test(String(about));

export function learn(words: Words): Language {
  const lists: WordLists = {
    ...assistantNames,
    ...words.lists,
    span: Object.keys(words.spans),
  };
  const list = (name: string) => anyPhrase(lists[name] ?? [], lists);
  const around = (side: string) => `${list(side).source}|${list('aside').source}`;
  const week = (lists.week ?? []).map((day) => anyPhrase([day]));
  return {
    rows: words.rows.map(({ to, says, unless = [], args = {}, wish, hearsNo }) => ({
      to: to as VoiceCommandType,
      says: says.map((phrase) => anyPhrase([phrase], lists)),
      unless: anyPhrase(isOfDay(to, args.about) ? [...unless, '{date}'] : unless, lists),
      args,
      isWish: !!wish,
      hearsNo: !!hearsNo,
    })),
    list,
    before: new RegExp(`^[${BLANK}]*(?:${around('before')})[${BLANK}]*`),
    after: new RegExp(`[${BLANK}]*(?:${around('after')})[${BLANK}]*$`),
    daysIn: spanReader(words),
    weekdayIn: (text) => week.findIndex((day) => day.test(text)),
  };
}
