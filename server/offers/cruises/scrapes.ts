import type { CruiseScrape } from '../../../src/records/cruiseSailing';
import { stateOf } from '../../core/stateOf';

interface Scrape {
  id: number;
  question: string;
  begunAt: number;
}

const SECOND = 1000;
const BEGINS_AFTER = 2 * SECOND;
const TAKES = 10 * SECOND;
/** Older prices are still shown while new ones are gathered. */
const GOOD_FOR = 6 * 3600 * SECOND;

const isDone = ({ begunAt }: Scrape, now: number) => now >= begunAt + TAKES;

function seen(scrape: Scrape, now: number): CruiseScrape {
  if (isDone(scrape, now)) return { id: scrape.id, status: 'succeeded' };
  return { id: scrape.id, status: now < scrape.begunAt + BEGINS_AFTER ? 'pending' : 'running' };
}

/** Gathering prices from the lines takes its time, so it is begun by a question and answered later. */
export const scrapesOf = stateOf(() => {
  const all: Scrape[] = [];
  return {
    /** The latest for a question, begun now where there is none or its prices are old. */
    latestFor(question: string, now: number, again: boolean) {
      const own = all.filter((scrape) => scrape.question === question);
      const done = own.findLast((scrape) => isDone(scrape, now));
      const gatheredAt = done ? done.begunAt + TAKES : null;
      let latest = own.at(-1);
      const isOld = latest === done && (gatheredAt ?? -Infinity) < now - GOOD_FOR;
      if (!latest || isOld || again) {
        latest = { id: all.length + 1, question, begunAt: now };
        all.push(latest);
      }
      return { scrape: seen(latest, now), gatheredAt };
    },
    find(id: number, now: number): CruiseScrape | null {
      const scrape = all.find((one) => one.id === id);
      return scrape ? seen(scrape, now) : null;
    },
  };
});
