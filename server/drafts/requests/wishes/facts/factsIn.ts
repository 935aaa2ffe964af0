import type { Language } from '../../../orders/wordsOf';
import type { Plan } from '../../../plan';
import { hoursIn, type Clause } from './clauses';
import { celebrating, checkingOut, showing, sleeping } from './events';
import type { Fact } from './fact';
import { goingBack, leavingAfterMeal, travelling } from './travelling';

/** What an hour may be told of; the first that fits has it. */
const kinds = [checkingOut, celebrating, sleeping, travelling, showing, goingBack];

/** The facts of a message that have an hour, or come after a meal. */
export function factsIn(clauses: Clause[], language: Language, plan: Plan): Fact[] {
  const whole = { clauses, language, plan };
  return clauses.flatMap((clause) => [
    ...hoursIn(clause.tokens).flatMap((hour) =>
      kinds.flatMap((fact) => fact(clause, hour, whole) ?? []).slice(0, 1),
    ),
    ...[leavingAfterMeal(clause, plan)].flatMap((fact) => fact ?? []),
  ]);
}
