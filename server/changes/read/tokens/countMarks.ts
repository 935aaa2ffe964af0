import type { Rule } from './join';
import { span } from './dayMarks';

/** How long, how many, and which of several. */
export const countMarks: Rule[] = [
  ['kind|kinds ~number unit', 'pick', (kind: string, count: number) => [{ kind, count }]],
  // "With two children"
  ['number they', 'they', () => null],
  // "Two years old", "463 steps"
  ['number counted', 'counted', () => null],
  // "Our 30th anniversary"
  ['ordinal counted', 'counted', () => null],
  // "A table for four", and "a table for eight" is when
  [
    'tables for number',
    'tables',
    (_: unknown, _for: unknown, n: number) => (n < 7 ? null : undefined),
  ],
  // "Dinner for four", and "dinner for nine" is when
  ['meal for number', 'meal', (meal: string, _: unknown, n: number) => (n < 7 ? meal : undefined)],
  ['praise hour', 'hour', (_: unknown, hour: unknown) => hour],
  // "A museum-free day"
  ['kind|kinds to free', 'no kinds', (kind: string) => [null, kind]],
  ['number part', 'part', (n: number, part: string) => (n === 1 ? part : undefined)],
  ['number unit', 'number', (n: number) => n],
  ['number hours', 'length', (n: number) => n * 60],
  ['number minute', 'length', (n: number) => n],
  ['minutes', 'length', (n: number) => n],
  // "90 free minutes", "two free hours", "a free hour"
  ['number free minute', 'length free', (n: number) => [n, undefined]],
  ['number free hours', 'length free', (n: number) => [n * 60, undefined]],
  ['free hours', 'length free', () => [60, undefined]],
  // "An extra hour"
  ['more hours', 'length more', () => [60, undefined]],
  ['number ~more day', 'span more', (n: number) => [n, undefined]],
  ['more ~number day', 'span more', (_: unknown, n: number) => [n, undefined]],
  ['more day', 'span more', () => [1, undefined]],
  ['number day', 'span', (n: number) => n],
  ['number week', 'span', (n: number) => n * 7],
  ['more week', 'span more', () => [7, undefined]],
  [
    'ordinal and ~ordinal stop|stops',
    'pick',
    (a: number, _: unknown, b: number) => [a, b].map(stop),
  ],
  [
    'stop|stops number and number',
    'pick',
    (_: unknown, a: number, _and: unknown, b: number) => [a, b].map(stop),
  ],
  ['ordinal number|both stop|stops', 'pick', (n: number, count = 2) => some(n, count)],
  // "Las dos primeras paradas"
  ['number ordinal stops', 'pick', (count: number, n: number) => some(n, count)],
  ['ordinal stop|stops', 'pick', (n: number) => [stop(n)]],
  ['stop|stops number', 'pick', (_: unknown, n: number) => [stop(n)]],
  ['ordinal kind|kinds', 'pick', (nth: number, kind: string) => [{ kind, nth }]],
  ['number kind|kinds', 'pick', (count: number, kind: string) => [{ kind, count }]],
  ['number stop|stops', 'pick', (count: number) => [{ kind: 'stop', count }]],
  // "Put Monday back an hour", and "put Monday back"
  [
    'put days later length',
    'move days later length',
    (_: unknown, days: number[], _later: unknown, length: number) => [null, days, null, length],
  ],
  ['put days later', 'undo days', (_: unknown, days: number[]) => [null, days]],
  // "Take one out"
  ['drop ~one', 'drop less', () => []],
  ['drop ~number', 'drop less', (_: unknown, n: number) => (n < 4 ? [undefined, n] : undefined)],
  ['number ~drop', 'less drop', (n: number) => (n === 1 ? [] : undefined)],
] as Rule[];

const stop = (nth: number) => ({ kind: 'stop', nth });
const some = (n: number, count: number) =>
  n === 1 ? span(1, count).map(stop) : n === -1 ? span(-count, -1).map(stop) : undefined;
