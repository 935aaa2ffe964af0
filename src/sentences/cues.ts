import words from './cueWords.json';
import type { Phrase } from './phraseParts';
import { anyPhrase } from './phrases';
import { leaveOut, plainRequest } from './plainRequest';

type CueWords = Partial<Record<string, Phrase[]>>;

/** Short words that tell what a request is about, in whichever language it is. */
interface Cue {
  test: (request: string) => boolean;
}

const phrasesOf = (...tables: CueWords[]) =>
  tables.flatMap((table) => Object.values(table).flatMap((phrases) => phrases ?? []));

/** `apart` are longer phrases that hold such words and mean something else. */
function cue(table: CueWords, ...apart: CueWords[]): Cue {
  const says = anyPhrase(phrasesOf(table));
  const others = anyPhrase(phrasesOf(...apart));
  return { test: (request) => says.test(leaveOut(plainRequest(request), others, ' ').text) };
}

export const TRIP_WORD = cue(words.trip);
export const QUESTION_CUE = cue(words.question);
export const DIRECTIONS_CUE = cue(words.directions);
export const TOMORROW_CUE = cue(words.tomorrow, words.otherDay, words.thisMorning);

const REFERRING = anyPhrase(phrasesOf(words.referring), '^', `[ '?]*$`);

/** Words such as "there", which stand for a place that was named before. */
export const isReferring = (name: string): boolean => REFERRING.test(plainRequest(name).text);
