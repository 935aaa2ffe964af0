/*
 * Narrows a request that names exactly one town of the trip to the days spent there. The towns
 * come from the days of the plan, and their names are looked for in each language of the lexicon.
 * inTown cuts the town out of the text and adds the positions of the other days to those that are
 * kept, while dayElsewhere only picks a day outside the town.
 */
import { languageCodes } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { asks } from './changeWords';
import { readDays, withOneDay } from './daysMeant';
import type { Task } from '../plan';

const townOf = ({ record }: Task['plan']['days'][number]) => record.trip_region?.split(', ')[0];

const namesOf = (town: string) =>
  [...new Set(languageCodes.map((code) => tripWords(code).place(town)))].map((name) =>
    name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'),
  );

/** "In Florence", "à Florence", "フィレンツェでは", "피렌체에서", "在佛罗伦萨", "في فلورنسا" */
function saidOf(town: string): RegExp {
  const name = `(?:${namesOf(town).join('|')})`;
  return new RegExp(
    [
      `(?<!\\p{L})(?:in|at|à|a|en|في) ${name}(?!\\p{L})`,
      `在${name}的?`,
      `^${name}(?:的| ?[:：،,、]|(?=[多少加别]|不要))`,
      `${name}(?:では?|の|にいる間は?|에서는?|에서의)`,
    ].join('|'),
    'giu',
  );
}

/** A day away from the one town that a text names, from 0. */
export function dayElsewhere({ plan, text }: Task, days: number[]): number | null {
  const towns = [...new Set(plan.days.flatMap((day) => townOf(day) ?? []))];
  const said = towns.filter((town) => new RegExp(namesOf(town).join('|'), 'iu').test(text));
  // A day without a region counts as away too, since undefined equals no town.
  const isAway = (at: number) => townOf(plan.days[at]!) !== said[0];
  return said.length === 1 ? (days.find(isAway) ?? null) : null;
}

/** "No museums in Florence": the days elsewhere stay as they are. */
export function inTown(task: Task): Task {
  const { plan, text } = task;
  const towns = [...new Set(plan.days.flatMap((day) => townOf(day) ?? []))];
  // saidOf builds a new pattern for each call: a shared one with the g flag would go on from its
  // last match.
  const said = towns.filter((town) => saidOf(town).test(text));
  const [town, other] = said;
  if (!town || other) return task;
  const without = (whole: string) => whole.replace(saidOf(town), ' ').replace(/\s+/g, ' ').trim();
  const rest = without(text);
  if (!/\p{L}/u.test(rest)) return task;
  const elsewhere = plan.days.flatMap((day, at) => (townOf(day) === town ? [] : [at]));
  const there = [...plan.days.keys()].filter((at) => !elsewhere.includes(at));
  const read = readDays({ ...task, text: rest, plain: plainText(rest) });
  const [named, more] = ('named' in read && read.named) || [];
  // "The first day in Florence" is none of Rome.
  const isOfStay = named !== undefined && more === undefined && elsewhere.includes(named);
  // With days 0 to 2 in Rome and 3 to 5 in Florence, "the first day in Florence" reads as 0, which
  // is elsewhere, so there[0] gives 3. "Last" takes the end of the stay.
  const own = isOfStay ? (asks(plainText(rest), 'last') ? there.at(-1) : there[named]) : undefined;
  return {
    ...task,
    text: rest,
    plain: own !== undefined && 'plain' in read ? withOneDay(read.plain, own) : plainText(rest),
    daysBefore: {
      named: task.daysBefore?.named ?? null,
      kept: [...(task.daysBefore?.kept ?? []), ...elsewhere],
    },
  };
}
