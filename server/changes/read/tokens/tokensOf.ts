import type { SeenPlan } from '../seenPlan';
import type { Token } from './token';
import type { Language } from '../words/wordsOf';
import { besideOthers, ofTown } from './besideOthers';
import { readNearDay } from './nearDays';
import { readPhrase } from './phraseAt';
import { readingOf, type Reading } from './reading';
import { readSign } from './readSign';
import { readFigure, readHour, readLength, readMonth } from './readTime';
import { readWord } from './readWord';

/** Each reads on from a place of the text, and tells how many letters it has read: none where that is for the next. */
const readers: ((reading: Reading, at: number) => number)[] = [
  readNearDay,
  readLength,
  readHour,
  readMonth,
  readPhrase,
  readFigure,
  readSign,
  readWord,
];

/** What a request says, piece by piece: each has its value, or the meaning of its words. */
export function tokensOf(text: string, plan: SeenPlan, code: Language): Token[] {
  const reading = readingOf(text, plan, code);
  for (let at = 0; at < reading.plain.length;)
    for (const read of readers) {
      const length = read(reading, at);
      at += length;
      if (length) break;
    }
  return besideOthers(ofTown(reading.tokens, plan), reading.words);
}
