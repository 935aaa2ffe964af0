import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { soundsOfWord } from '../../server/changes/read/net/wordSounds';
import { planSeen } from '../../server/changes/read/planSeen';
import { tripCalled } from '../../server/changes/read/requests/requests.testkit';
import type { SeenPlan } from '../../server/changes/read/seenPlan';
import { languageCodes } from '../../server/changes/read/words/wordsOf';
import { planner } from '../../server/testing/plannedTrip';
import { examplesIn, type Example } from './examplesIn';

const reader = join(__dirname, '../../server/changes/read');

/** So many lines are read at a time, and the talk that goes on behind them. */
const PIECE = 400;

/** The pieces of a file, each below the trip that it is about. */
function piecesOf(file: string): string[] {
  const pieces: string[][] = [];
  let trip = '';
  for (const line of file.split('\n')) {
    if (line.startsWith('# ')) trip = line;
    const isFull = (pieces.at(-1)?.length ?? PIECE) >= PIECE && !line.startsWith('> ');
    if (isFull || line === trip) pieces.push([trip]);
    if (line !== trip) pieces.at(-1)!.push(line);
  }
  return pieces.map((piece) => piece.join('\n'));
}

/**
 * One of several equal shares of all examples, with the steps of their messages, and the lines of which the orders
 * aren't found in the message: reading them all takes minutes.
 */
export function shareOfExamples(number: number, shares: number) {
  const { planned, close } = planner();
  const plans = new Map<string, SeenPlan>();
  function planOf(trip: string): SeenPlan {
    const plan = plans.get(trip) ?? planSeen(planned(trip).days, '2027-03-01');
    plans.set(trip, plan);
    return plan;
  }
  const planTested = (trip: string) => {
    const [name = '', now] = trip.split(', ');
    return tripCalled(name, now);
  };
  const pieces = languageCodes.flatMap((language) =>
    ['examples', 'requests'].flatMap((folder) =>
      piecesOf(readFileSync(join(reader, folder, `${language}.txt`), 'utf8')).map((text) => ({
        language,
        text,
        isTested: folder === 'requests',
      })),
    ),
  );
  const read = pieces
    .filter((_, at) => at % shares === number)
    .map(({ text, language, isTested }) =>
      examplesIn(text, language, isTested ? planTested : planOf, isTested),
    );
  close();
  return {
    examples: read.flatMap(({ examples }) => examples),
    lost: read.flatMap(({ lost }) => lost),
  };
}

/** So many rows the net has for words, and for the stretches of their letters. */
const [WORDS, STRETCHES] = [8192, 8192];

/** Writes what learn.py reads of a share: the examples, and for each word of them the rows that the app finds it by. */
export function writeExamples(folder: string, share: number, examples: Example[]): void {
  const lines = examples.map((one) => `${JSON.stringify(one)}\n`);
  writeFileSync(join(folder, `examples-${share}.jsonl`), lines.join(''));
  const heard = examples.flatMap(({ words, above, asides }) => [words, above, ...asides].flat());
  const said = new Set(heard.map(([, word]) => word).filter(Boolean));
  const words = [...said].map((one) => {
    const { word, parts } = soundsOfWord(one, WORDS, STRETCHES);
    return [one, [word, ...parts]];
  });
  // The first one fills up short messages, and stands where a mark has no word.
  const sounds = { rows: [WORDS, STRETCHES], words: [['', [0]], ...words] };
  writeFileSync(join(folder, `sounds-${share}.json`), JSON.stringify(sounds));
}
