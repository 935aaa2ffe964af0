import type { VoiceCommandType } from '@/records/voiceCommand';
import assistantNames from './assistantNames.json';
import { lately } from './lately';
import { BLANK, LEFT_OUT } from './marks';
import { readNumber } from './parseSpokenDay';
import type { Phrase } from './phraseParts';
import { phraseBook, type Phrases, type WordLists } from './phrases';
import { leaveOut, type PlainRequest } from './plainRequest';
import { joinNames } from './wholeNames';

/** How travellers ask for things in one language. */
export interface Words {
  code: string;
  /** How long a trip is: the days of each phrase or, with "#", of one. */
  spans: Record<Phrase, number>;
  /**
   * Words that the phrases name in "<>", and some that are looked for by themselves: "before" and
   * "after" stand around names; "no" refuses,
   * "asking" only wants to know and "politely" doesn't, "bareChange" says which trip but not what.
   * "telling.json" adds what tells orders from sentences that only tell something, and
   * "circumstances.json" what a request tells beside its place, by kind, and where a name ends.
   */
  lists: WordLists;
  /** Phrases that ask for a command. The first row that fits decides. */
  rows: {
    to: string;
    says: Phrase[];
    /** One of these has to be said too, wherever it stands. */
    with?: Phrase[];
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
  /** As the table writes them. */
  written: Phrase[];
  says: Phrases;
  with: Phrases | null;
  unless: Phrases;
  args: Record<string, unknown>;
  isWish: boolean;
  hearsNo: boolean;
  /** Whether a text may ask for this row at all: "the hotel is nice" has its noun, and looks for none. */
  isAsked: (text: string) => boolean;
}

export interface Language {
  code: string;
  rows: Row[];
  list: (name: string) => Phrases;
  /** A phrase that may name the lists. */
  phrase: (phrase: Phrase) => Phrases;
  /** Whether a text orders, wishes or asks, or is nothing but the name of a thing. */
  asks: (text: string) => boolean;
  /** Words that stand around a name, at its begin and at its end. */
  before: Phrases;
  after: Phrases;
  /** Where something else begins after a name, and where a search is to look more closely. */
  onwards: Phrases;
  spot: Phrases;
  /** A request in which the words of a name are joined. */
  withNames: (request: PlainRequest) => PlainRequest;
  /** What is asked for, without when, with whom, how and for how much. */
  core: (request: PlainRequest) => PlainRequest;
  /** What is left of a wish for a trip: where it goes. */
  withoutTripTalk: (request: PlainRequest) => PlainRequest;
  /** What stands before a second clause. */
  mainClause: (text: string) => string;
  daysIn: (text: string) => number | undefined;
  /** The day of the week that is named, from 0 for Monday, or -1. */
  weekdayIn: (text: string) => number;
}

function spanReader({ spans, lists }: Words, anyPhrase: ReturnType<typeof phraseBook>) {
  const numbers = (lists.number ?? []).map((phrase) => anyPhrase([phrase]));
  const numberIn = (text: string): number => {
    const digits = /\d+/.exec(text)?.[0] ?? text;
    return (
      readNumber(digits) ?? numbers.findLastIndex((number) => number.exec(text)?.index === 0) + 1
    );
  };
  const patterns = Object.entries(spans).map(([phrase, days]) => {
    const pattern = anyPhrase([phrase]);
    if (!phrase.includes('#')) return { pattern, daysIn: () => days };
    // "3박 4일" tells the nights first. The last number is that of the days.
    const counted = anyPhrase([phrase.slice(phrase.lastIndexOf('#'))]);
    const daysIn = (span: string) => days * numberIn(counted.exec(span)?.[0] ?? span);
    return { pattern, daysIn };
  });
  return (text: string): number | undefined => {
    let rest = text;
    for (const { pattern, daysIn } of patterns) {
      const found = pattern.exec(rest);
      if (!found) continue;
      const days = daysIn(found[0]);
      if (days) return days;
      // A baby of eight months stays no longer than the others.
      rest = rest.replace(found[0], ' ');
    }
    return undefined;
  };
}

/** "A laundry near our hotel" looks for no other one, and "my money back for the tour" for no tour. */
const NEVER_WITH: Partial<Record<string, Phrase[]>> = {
  SearchHotels: ['<knownStay>'],
  SearchActivities: ['<refund>'],
  // "Do we have to book for dinner?"
  SearchRestaurants: ['<asksToBook>'],
  // "Where do we go instead?" is asked because of what the plan says.
  WhereAreWeGoing: ['<instead>'],
};

/** "Hotels in Rome", "the way to the castle", "rain tomorrow": what a noun alone can ask for. */
const isOfNoun = (to: string, { about, page, action }: Row['args']) =>
  /^(weather|hours|shop)$/.test(String(about)) ||
  (!page &&
    !action &&
    /^(Search|PlanTrip|NavigateToUser|DestinationAudio|Directions|Where)/.test(to));

/** Lists of what a request tells beside its place. They may stand anywhere in it. */
const TRIP_CIRCUMSTANCES = ['when', 'who', 'means', 'money', 'manner', 'offering'];
const CIRCUMSTANCES = [...TRIP_CIRCUMSTANCES, 'reason'];
/** Arabic writes short words together with what follows. */
const JOINED = '(?:(?<![\\u0620-\\u06ff])(?:[وفبك]?ال|لل|[وفبلك]{1,2}))?';

/** The first phrase of a row that a text has. */
export function findRow(row: Row, text: string): RegExpExecArray | null {
  const found = row.says.first(text);
  const isFitting = !row.unless.test(text) && row.with?.test(text) !== false;
  return found && isFitting && row.isAsked(text) ? found : null;
}

export function learn(words: Words): Language {
  const lists: WordLists = {
    ...assistantNames,
    ...words.lists,
    span: Object.keys(words.spans),
  };
  const anyPhrase = phraseBook(lists);
  const known = new Map<string, Phrases>();
  const list = (name: string) => {
    const phrases = known.get(name) ?? anyPhrase(lists[name] ?? []);
    known.set(name, phrases);
    return phrases;
  };
  const inLists = (...names: string[]) => names.flatMap((name) => lists[name] ?? []);
  const afterName = (...names: string[]) =>
    anyPhrase(inLists(...names), `(?<=[^${BLANK}])[${BLANK}]*${JOINED}`);
  const circumstances = anyPhrase(inLists(...CIRCUMSTANCES), JOINED);
  const capitals = lists.joint?.length
    ? { joints: list('joint'), calendar: list('calendar'), onwards: list('smallWord') }
    : null;
  const withNames = (request: PlainRequest) => joinNames(request, capitals);
  const tripDetails = anyPhrase(inLists('tripDetail', ...TRIP_CIRCUMSTANCES, 'startsAt'), JOINED);
  const without = (words: Phrases, request: PlainRequest): PlainRequest => {
    const left = leaveOut(request, words, LEFT_OUT);
    return left.text === request.text ? left : without(words, left);
  };
  const clause = afterName('clause');
  const week = (lists.week ?? []).map((day) => anyPhrase([day]));
  const asks = lately(
    (text) =>
      text.includes('?') ||
      !list('tells').test(text) ||
      // "We already booked a hotel" orders none.
      list('orders').test(leaveOut({ text, said: () => '' }, list('done'), LEFT_OUT).text),
  );
  return {
    code: words.code,
    rows: words.rows.map(({ to, says, with: also, unless = [], args = {}, wish, hearsNo }) => ({
      to: to as VoiceCommandType,
      written: says,
      says: anyPhrase(says),
      with: also ? anyPhrase(also) : null,
      unless: anyPhrase([...unless, ...(NEVER_WITH[to] ?? [])]),
      args,
      isWish: !!wish,
      hearsNo: !!hearsNo,
      isAsked: isOfNoun(to, args)
        ? asks
        : // "The bar was empty today" keeps no day empty.
          (text) => to !== 'ModifyTrip' || !!args.about || !list('past').test(text) || asks(text),
    })),
    list,
    phrase: (phrase) => anyPhrase([phrase]),
    asks,
    before: anyPhrase(inLists('before', 'noName'), `^[${BLANK}]*`, `[${BLANK}]*`),
    after: anyPhrase(inLists('after'), `[${BLANK}]*`, `[${BLANK}]*$`),
    onwards: afterName(...CIRCUMSTANCES, 'onwards'),
    spot: afterName('spot'),
    withNames,
    core: (request) => without(circumstances, withNames(request)),
    withoutTripTalk: (request) =>
      without(list('tripTalk'), without(tripDetails, withNames(request))),
    mainClause: (text) => text.slice(0, clause.exec(text)?.index),
    daysIn: spanReader(words, anyPhrase),
    weekdayIn: (text) => week.findIndex((day) => day.test(text)),
  };
}
