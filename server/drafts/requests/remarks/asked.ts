import type { Position } from '../../../planner/guide/distance';
import type { AnyPlace } from '../../../planner/guide/places.types';
import { sightsOf } from '../../../planner/guide/places';
import { plainText } from '../../../planner/words/plainText';
import { knownPlace, spotOf } from '../../../trips/hours/stopEntries';
import { foundOn, guidePlace, type Found } from '../../orders/apply/found';
import { suitsKind } from '../../orders/apply/suits';
import { kindsOf } from '../../orders/kindsOf';
import type { Days, Meal, Order, Place, What } from '../../orders/order';
import type { Topic } from '../../orders/questionTopics';
import { isStrange, says, type Token } from '../../orders/token';
import { cityOfDay, type Plan, type Work } from '../../plan';

export interface Asked extends Pick<Work, 'plan' | 'words' | 'today' | 'telling'> {
  /** What would become of the plan; null where that can't be done. */
  tried: (order: Order) => Plan | null;
  /** The day that the traveller has before their eyes, from 0. */
  openDay?: number;
}

export interface Question extends Asked {
  text: string;
  /** All that was written: "she eats no meat" may stand beside the question. */
  whole?: string;
  tokens: Token[];
  is: (topic: Topic) => boolean;
}

export const valueOf = <T>(tokens: Token[], type: string) =>
  tokens.find(({ is }) => is === type)?.value as T | undefined;

/** The days that a question names, also by their town. */
function daysNamed({ tokens, plan }: Pick<Question, 'tokens' | 'plan'>): number[] | null {
  const town = valueOf<string>(tokens, 'town');
  const there = plan.days.flatMap(({ record }, at) =>
    town && record.trip_region?.startsWith(town) ? [at] : [],
  );
  return valueOf<number[]>(tokens, 'days') ?? (there.length ? there : null);
}

/** The days that a question is about, from 0: those that it names, or else the one in view, or today. */
export function daysAsked(question: Question): number[] | null {
  const { openDay, plan, today } = question;
  const open = openDay ?? plan.days.findIndex(({ record }) => record.date === today);
  return daysNamed(question) ?? (open < 0 ? null : [open]);
}

export function whatsOf({ is, value }: Token): What[] {
  if (is === 'place') return [{ place: value as Place }];
  if (is === 'meal') return [{ meal: value as Meal }];
  if (is === 'tables') return [{ meal: 'lunch' }, { meal: 'dinner' }];
  return is === 'kind' || is === 'kinds' ? [{ kind: value as string }] : [];
}

/** What a question is about beside places and times: "the toilet", "the hole in the roof". */
export const isThing = (token: Token): boolean => isStrange(token) || token.is === 'tell';

const capital = /(?<=[\p{L},] )\p{Lu}\p{L}{2,}/gu;
/** "Is Noma near us?" names what no list knows. In German, any noun could be a name. */
export const hasOtherName = ({ text, tokens, words }: Question): boolean =>
  words.language !== 'de' &&
  (text.match(capital) ?? []).some((name) =>
    tokens.some((token) => isStrange(token) && token.said.includes(plainText(name))),
  );

/** "The castle" is Prague Castle, and not the fortress that Vyšehrad is, too. */
function foundAs({ is }: Token, what: What, plan: Plan, days: Days): Found[] {
  const found = foundOn(plan, what, days);
  if (is !== 'kind' || typeof what !== 'object' || !('kind' in what)) return found;
  const called = found.filter(({ entry }) => kindsOf(entry.stop?.name ?? '').includes(what.kind));
  return called.length ? called : found;
}

/** What a word of a question means on these days, or else anywhere in the plan. */
export function foundFor(token: Token, plan: Plan, days: Days): Found[] {
  const on = (these: Days) => whatsOf(token).flatMap((what) => foundAs(token, what, plan, these));
  const there = days ? on(days) : [];
  return there.length ? there : on(null);
}

/** Of these, a town has one that everybody means: "is the zoo open every day?" */
const single = /^(?:zoo|aquarium|stadium|castle|cathedral|beach)$/;
function oneOfTown({ is, value, isThe }: Token, { days }: Plan): ReturnType<typeof guidePlace> {
  if (is !== 'kind' || !isThe || !single.test(String(value))) return null;
  const towns = new Set(days.flatMap((day) => cityOfDay(day) ?? []));
  const isMeant = suitsKind(String(value));
  const [place] = [...towns].flatMap(sightsOf).filter(isMeant);
  return place ? { type: 'sight', place } : null;
}

/** A place that a question names: as it stands in the plan, or else in the guide. */
export interface Named {
  name: string;
  spot: Position | null;
  known: AnyPlace | null;
  /** Its day, from 0. */
  at?: number;
}

export function placesAsked(
  { tokens, plan }: Pick<Question, 'tokens' | 'plan'>,
  days = daysNamed({ tokens, plan }),
): Named[] {
  const named = tokens.flatMap((token): Named[] => {
    const own = foundFor(token, plan, days).flatMap(({ entry: { stop }, at }) =>
      stop ? { name: stop.name ?? '', spot: spotOf(stop), known: knownPlace(stop), at } : [],
    );
    const others = () =>
      token.is === 'place' ? guidePlace(token.value as Place) : oneOfTown(token, plan);
    const known = own.length ? null : others();
    return known ? [{ name: known.place.name, spot: known.place, known }] : own;
  });
  return named.filter(({ name }, index) => named.findIndex((one) => one.name === name) === index);
}

/** "The towers of Notre-Dame" are a part of it. */
export const ofNamed = (question: Question): Question => {
  const named = question.tokens.filter(({ is }) => /^(?:place|days|date)$/.test(is));
  return says(named, 'place') ? { ...question, tokens: named } : question;
};
