import { clockOf } from '../../../planner/guide/openHours';
import { hours } from '../../doing/freeHours';
import type { Part } from '../../orders/order';
import { daysAsked, valueOf, whatsOf, type Question } from './asked';
import { entriesOn, headOf } from './hoursAsked';
import type { Reply } from './offer';
import { tipsAsked } from './tips/tipsAsked';

/** With less, nobody sits down for a coffee. */
const PAUSE = 45;
/** "After dinner" is until then. */
const NIGHT = 23 * 60;

interface Free {
  at: number;
  spans: [from: number, to: number][];
}

/** The days that have time between two stops, or between the hours that are named. */
function freeDays(question: Question): Free[] {
  const { plan, tokens } = question;
  const hoursNamed = tokens.flatMap(({ is, value }) =>
    is === 'hour' ? (value as { at: number }).at : [],
  );
  const part = valueOf<Part>(tokens, 'part');
  const isAfterDinner = tokens.some(
    (one) => one.case === 'after' && (one.value === 'dinner' || one.is === 'tables'),
  );
  const isAsked = (from: number, to: number) =>
    (!hoursNamed.length || hoursNamed.some((at) => from <= at && at <= to)) &&
    (!part || (from < hours[part][1] && to > hours[part][0]));
  return (daysAsked(question) ?? [...plan.days.keys()]).flatMap((at) => {
    const all = entriesOn(question, [at]).map(({ entry }) => entry);
    const dinner = all.findIndex(({ meal }) => meal === 'dinner');
    const evening = dinner < 0 ? [] : [...all.slice(dinner), { from: NIGHT, to: null }];
    const entries = isAfterDinner ? evening : all;
    const spans = entries.slice(1).flatMap(({ from }, index): [number, number][] => {
      const { to } = entries[index]!;
      return to !== null && from! - to! >= PAUSE && isAsked(to!, from!) ? [[to!, from!]] : [];
    });
    return spans.length ? [{ at, spans }] : [];
  });
}

const longest = ({ spans }: Free) => Math.max(...spans.map(([from, to]) => to - from));

/** "Do we have time for a coffee on Tuesday?" Who asks on which day wants to hear of the best one. */
function freeAsked(question: Question, all = freeDays(question)): string | null {
  const { words } = question;
  const lines = all.flatMap((free) => [
    headOf(free.at, question),
    words.say('free_hours', {
      hours: words.list(free.spans.map((span) => span.map(clockOf).join('–'))),
    }),
  ]);
  return lines.join('\n') || null;
}

/** "Which day is best for a bit of shopping?": the one with the most time, and where to go then. */
export function spareAsked(question: Question): Reply | null {
  const isOpen = !valueOf(question.tokens, 'days');
  const [best] = isOpen
    ? freeDays(question).sort((one, other) => longest(other) - longest(one))
    : [];
  const [at, ...more] = valueOf<number[]>(question.tokens, 'days') ?? [];
  // "Is there time for a beer before dinner on Wednesday?"
  if (!best && at !== undefined && !more.length && !freeDays(question).length)
    return {
      reply: [
        question.words.say('no_break', { day: at + 1 }),
        question.words.say('calmer_offer', { day: at + 1 }),
      ].join('\n'),
      order: { do: 'ease', like: 'calm', days: [at] },
    };
  if (!best) return freeAsked(question);
  const free = freeAsked(question, [best])!;
  const on = { is: 'days', value: [best.at], said: '' };
  const tip = tipsAsked({ ...question, tokens: [...question.tokens, on] });
  return tip && typeof tip !== 'string' ? { ...tip, reply: `${free}\n${tip.reply}` } : free;
}

/** "Why is there nothing on Wednesday morning?": nobody knows that, but something can be put there. */
export function gapAsked(question: Question): Reply | null {
  const [at, ...more] = daysAsked(question) ?? [];
  // "Why is there no dinner on Friday?", and not "why is there nothing between the Pantheon and lunch?"
  const isNamed = question.tokens.filter((one) => whatsOf(one).length).length === 1;
  const free = !isNamed && at !== undefined && !more.length ? freeAsked(question) : null;
  return (
    free && {
      reply: `${free}\n${question.words.say('gap_offer', { day: at! + 1 })}`,
      order: { do: 'ease', like: 'full', days: [at!] },
    }
  );
}
