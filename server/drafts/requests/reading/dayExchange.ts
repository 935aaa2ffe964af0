/*
 * Reads a message that exchanges the plans of two days and returns their numbers, or null. Sights,
 * clock times and meals rule it out first; then the days must come in one of two shapes, with no
 * strange word left once days and known phrases are removed.
 */
import { anyOf } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import { withNumbers } from '../words/daysNamed';
import { clocksSaid } from '../words/hourAsked';
import { numberedDays } from '../words/numberedDays';
import type { Task } from '../plan';
import { sightsMeant } from '../words/sightsMeant';
import said from './dayExchange.json';
import { isUnread } from './isPartOfName';
import type { Code } from './orderWords';
import { strangeIn } from './strangeWords';

/**
 * Shared between calls despite the g flag: search and replace start at the beginning of the text,
 * where test would resume from lastIndex.
 */
const back = new RegExp(anyOf(Object.values(said.back).flat()), 'gu');
const plan = Object.fromEntries(
  Object.entries(said.plan).map(([code, words]) => [code, new RegExp(anyOf(words), 'gu')]),
) as Record<Code, RegExp>;

/** "Tuesday's plan on Monday and Monday's on Tuesday", "…and vice versa": the two days, from 1. */
export function dayExchange(task: Task, code: Code): [number, number] | null {
  const { plain } = task;
  const numbered = numberedDays(task);
  if ('refused' in numbered || sightsMeant(plain) || clocksSaid(plain).length) return null;
  if (asks(plain, 'food', 'lunch', 'dinner')) return null;
  const text = withNumbers(numbered.plain);
  const days = [...text.matchAll(/day (\d+)/g)].map(([, day]) => Number(day));
  const [one, other, third, last] = days;
  const isBack = days.length === 2 && text.search(back) >= 0;
  // With Monday as day 1, the crossed wording gives 2, 1, 1, 2; a repeated 2, 1, 2, 1 gives null.
  const isCrossed = days.length === 4 && one === last && other === third;
  if (!one || !other || one === other || !(isBack || isCrossed)) return null;
  const rest = text
    .replace(/day \d+/g, ' ')
    .replace(back, ' ')
    .replace(plan[code], ' ');
  return strangeIn(rest, code).length || isUnread(rest, code) ? null : [one, other];
}
