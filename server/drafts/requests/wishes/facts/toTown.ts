import { cityOfDay, isJourney, type Plan } from '../../../plan';
import type { Token } from '../../../orders/token';
import type { Clause } from './clauses';

/** Beside these, "in Porto at noon" is when they come there, and no wish for that town. */
const light = 'we they is not town hour days part before until latest only ?'.split(' ');

const townAt = (tokens: Token[]) => tokens.findIndex(({ is }) => is === 'town');
const isToward = (tokens: Token[]): boolean =>
  /^(?:to|toward|for)$/.test(tokens[townAt(tokens) - 1]?.is ?? '');

/** The day on which they travel to the town that is named, from 0; null where that is no journey of the trip. */
export function journeyTo(tokens: Token[], { days }: Plan): number | null {
  const town = tokens[townAt(tokens)]?.value as string | undefined;
  const at = days.findIndex(
    (day, nth) => nth > 0 && isJourney(day) && !!town && cityOfDay(day)?.city === town,
  );
  return at > 0 ? at : null;
}

/** The same for who sets out then: "our train to Porto", and not "our flight from Porto". */
export const journeyOut = ({ about }: Clause, plan: Plan): number | null =>
  isToward(about) ? journeyTo(about, plan) : null;

/** "We don't get to Porto until two", "our train is in Porto at two", and not "our train to Porto is at two" */
export const isReaching = ({ tokens, is }: Clause, plan: Plan): boolean =>
  journeyTo(tokens, plan) !== null &&
  (is('reaching') || (!isToward(tokens) && tokens.every((one) => light.includes(one.is))));
