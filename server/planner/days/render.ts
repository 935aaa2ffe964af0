import { joinSentences } from '../../../src/wording/joinSentences';
import { clockOf } from '../guide/openHours';
import { say, tell, type Value } from '../words/said';
import type { TripWords } from '../words/tripWords';
import type { DayFacts, Entry, StopEntry } from './entry.types';
import { isOtherWay } from './flightFacts';
import { longestFree } from './spreadDay';
import { note } from './stayEntries';
import { aboutStop, titleOf, wayTo, whereToEat } from './stopTexts';

export const escapeHtml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

const isTimed = (entry: Entry) => entry.is === 'stop' || entry.is === 'meal';

/** The entries with a note on each longer time that is the traveller's own. */
function withFreeTime(entries: Entry[], facts: DayFacts): Entry[] {
  const { begins = null, ends = null } = facts;
  let free = begins;
  let before: StopEntry | null = null;
  const told = entries.flatMap((entry): Entry[] => {
    if (!isTimed(entry) || entry.from === null) return [entry];
    const way = wayTo(entry, before, facts);
    const isLong = free !== null && entry.from - free - way > longestFree;
    if (entry.is === 'stop') before = entry;
    // Nobody knows when something ends that has only a beginning.
    free = entry.to && Math.max(free ?? 0, entry.to);
    const time = clockOf(entry.from);
    return isLong ? [note(say('free_until', { time })), entry] : [entry];
  });
  const last = told.findLastIndex(isTimed);
  const isLong = last >= 0 && free !== null && ends !== null && ends - free > longestFree;
  return isLong ? told.toSpliced(last + 1, 0, note(say('free_to_end'))) : told;
}

function hoursOf(from: number | null, to: number | null): string {
  if (from === null) return '';
  return to === null ? clockOf(from) : `${clockOf(from)}–${clockOf(to)}`;
}

/** The text of a day in the language of whoever reads it: a paragraph of HTML for each entry. */
export function render(entries: Entry[], facts: DayFacts, words: TripWords): string {
  const write = (values: Value[]) =>
    escapeHtml(joinSentences(values.map((each) => tell(each, words))));
  const textOf = (entry: Entry, at: number, all: Entry[]) => {
    if (entry.is === 'text') return escapeHtml(entry.text);
    if (entry.is === 'note') return write(entry.said);
    const { from, to } = entry;
    const texts =
      entry.is === 'meal' ? [whereToEat(entry, all.slice(0, at), facts)] : aboutStop(entry, facts);
    const remark = entry.is === 'stop' && entry.remark ? [`${entry.remark}.`] : [];
    return `<strong>${write([hoursOf(from, to), titleOf(entry)])}</strong> ${write([...remark, ...texts])}`;
  };
  const told = facts.isFlownTo ? entries.filter((entry) => !isOtherWay(entry)) : entries;
  return withFreeTime(told, facts)
    .map(textOf)
    .filter(Boolean)
    .map((text) => `<p>${text}</p>`)
    .join('');
}
