import { asks, patternsOf, type ChangeWord } from './changeWords';
import type { Task } from '../plan';

type Said = Pick<Task, 'text' | 'plain'>;

/** "Why don't we start with the castle", "先去城堡不行吗？": asked like this, a no is a yes. */
const suggests = ({ text, plain }: Said) =>
  /[?？؟]\s*$/.test(text) ||
  /^(?:why|warum|wieso|pourquoi|por que|لم لا|为什么不)(?!\p{L})/u.test(plain);

const no =
  "(?:don't|dont|do not|not|never|nicht|nie|ne|n'|pas|لا|لن)(?!\\p{L})|no(?= \\p{L}+s(?!\\p{L}))";
const said = new RegExp(`(?<!\\p{L})(?:${no})|[别別]|不[要想]`, 'u');
/** In German, Japanese and Korean it may come last. */
const saidLast = /(?: nicht|ないで(?:ください|ね)?|지 ?(?:말\p{L}*|마\p{L}*|않\p{L}*))[.!。！]?$/u;

/** "Don't do it before lunch", and not "before lunch, not after": `at` is where "before" stands. */
export const isNegated = (task: Said, at: number): boolean =>
  !suggests(task) && (said.test(task.plain.slice(0, at)) || saidLast.test(task.plain));

/** "Don't visit the castle" is an order too: it goes. */
const orders = ['change', 'move', 'replace', 'swap'] as const satisfies ChangeWord[];
let refused: RegExp | null = null;
let refusedLast: RegExp | null = null;

/** "Don't move dinner": what is refused isn't done. */
export function isRefused(task: Said): boolean {
  refused ??= new RegExp(
    `(?:(?<!\\p{L})(?:don't|dont|do not|never|ne|n'|لا) ?|[别別]|不要)(?:把.*)?${patternsOf(...orders)}`,
    'u',
  );
  // "Verschieb das Essen nicht auf acht", but "auf acht, nicht auf neun"
  refusedLast ??= new RegExp(
    `${patternsOf(...orders)}(?:(?! (?:auf|um|mit) |,).)* nicht(?!\\p{L})`,
    'u',
  );
  const { plain } = task;
  const isLast = saidLast.test(plain) && asks(plain, ...orders);
  return !suggests(task) && (isLast || refused.test(plain) || refusedLast.test(plain));
}
