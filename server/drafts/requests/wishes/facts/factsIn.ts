import { invited, reserved } from './atTable';
import { hoursIn, type Clause } from './clauses';
import {
  busy,
  celebrating,
  checkingOut,
  comingBack,
  eaten,
  joined,
  rising,
  sleeping,
} from './events';
import type { Fact, Whole } from './fact';
import { showing } from './showing';
import { backFrom, outAndBack, staying, stayingTillMeal } from './staying';
import { goingBack, leavingAfterMeal, travelling, travellingIn } from './travelling';

/** What an hour may be told of; the first that fits has it. */
const kinds = [
  staying,
  backFrom,
  checkingOut,
  celebrating,
  sleeping,
  joined,
  reserved,
  invited,
  rising,
  eaten,
  outAndBack,
  travelling,
  showing,
  busy,
  comingBack,
  goingBack,
];

/**
 * "We land at one, and are in town by three": their day begins with what comes last. "The boat leaves at five, boarding
 * closes at half past three": it ends with what comes first.
 */
const inTheEnd = (fact: Fact, _at: number, all: Fact[]): Fact => {
  // "Doors at half past five, starts at seven"
  const isLater = (other: Fact) => other.on === fact.on && other.said > fact.said;
  if (fact.is === 'show' && all.some((one) => one.is === 'show' && isLater(one)))
    return { is: 'others', on: fact.on, said: fact.said, at: fact.at };
  if (fact.is !== 'arrival' && fact.is !== 'leaving') return fact;
  const own = all.filter(({ is, on }) => is === fact.is && on === fact.on);
  const isFirst = fact.is === 'leaving';
  const { at } = own.reduce((one, other) => (other.said > one.said === isFirst ? one : other));
  return { ...fact, at };
};

/** "A conference until four on Thursday and Friday": the other days of which the same is told. */
const onOthers = (fact: Fact, clause: Clause, { clauses }: Whole): Fact[] =>
  (clauses[clauses.indexOf(clause) + 1]?.tokens ?? []).flatMap(({ is, value }, _at, all) =>
    // "We fly home on Tuesday at four. Monday, then": nobody flies home twice.
    is === 'days' && all.length === 1 && fact.is !== 'leaving' && fact.is !== 'arrival'
      ? (value as number[]).map((on) => ({ ...fact, on }))
      : [],
  );

/** The facts of a message that have an hour, or come after a meal. */
export const factsIn = (whole: Whole): Fact[] =>
  whole.clauses
    .flatMap((clause) => [
      ...hoursIn(clause.tokens).flatMap((hour) =>
        kinds
          .flatMap((fact) => fact(clause, hour, whole) ?? [])
          .slice(0, 1)
          .flatMap((fact) => [fact, ...onOthers(fact, clause, whole)]),
      ),
      ...[
        leavingAfterMeal(clause, whole.plan),
        travellingIn(clause, whole),
        stayingTillMeal(clause, whole),
      ].flatMap((fact) => fact ?? []),
    ])
    .map(inTheEnd);
