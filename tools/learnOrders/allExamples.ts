import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { soundsOfWord } from '../../server/drafts/orders/net/wordSounds';
import { planSeen } from '../../server/drafts/orders/planSeen';
import { tripCalled } from '../../server/drafts/orders/requests/requests.testkit';
import type { SeenPlan } from '../../server/drafts/orders/seenPlan';
import { languageCodes } from '../../server/drafts/orders/wordsOf';
import { planner } from '../../server/testing/plannedTrip';
import { examplesIn, type Example } from './examplesIn';

const orders = join(__dirname, '../../server/drafts/orders');

/** The examples of all languages with their steps, and the lines of which the orders aren't found in the message. */
export function allExamples() {
  const { planned, close } = planner();
  const plans = new Map<string, SeenPlan>();
  function planOf(trip: string): SeenPlan {
    const plan = plans.get(trip) ?? planSeen(planned(trip).days, '2027-03-01');
    plans.set(trip, plan);
    return plan;
  }
  const all = languageCodes.flatMap((language) => {
    const fileIn = (folder: string) =>
      readFileSync(join(orders, folder, `${language}.txt`), 'utf8');
    const planTested = (trip: string) => {
      const [name = '', now] = trip.split(', ');
      return tripCalled(name, now);
    };
    return [
      examplesIn(fileIn('examples'), language, planOf),
      examplesIn(fileIn('requests'), language, planTested, true),
    ];
  });
  close();
  return {
    examples: all.flatMap(({ examples }) => examples),
    lost: all.flatMap(({ lost }) => lost),
  };
}

/** So many rows the net has for words, and for the stretches of their letters. */
const [WORDS, STRETCHES] = [8192, 8192];

/** Writes what learn.py reads: the examples, and for each word of them the rows that the app finds it by. */
export function writeExamples(folder: string, examples: Example[]): void {
  const lines = examples.map((one) => `${JSON.stringify(one)}\n`);
  writeFileSync(join(folder, 'examples.jsonl'), lines.join(''));
  const heard = examples.flatMap(({ words, above, asides }) => [words, above, ...asides].flat());
  const said = new Set(heard.map(([, word]) => word).filter(Boolean));
  const words = [...said].map((one) => {
    const { word, parts } = soundsOfWord(one, WORDS, STRETCHES);
    return [one, [word, ...parts]];
  });
  // The first one fills up short messages, and stands where a mark has no word.
  const sounds = { rows: [WORDS, STRETCHES], words: [['', [0]], ...words] };
  writeFileSync(join(folder, 'sounds.json'), JSON.stringify(sounds));
}
