import { make, type Row } from './make';
import type { Ask, Days, Order } from './order';
import table from './rows.json';
import { saidIn } from './said';
import type { SeenPlan } from './seenPlan';
import { isMark, type Token, typeOf } from './token';

const groups: Record<string, string> = table.groups;
/** A name, or all that its group holds. */
const open = (name: string): string[] => {
  const [own, more] = name.split('.');
  const all = groups[own!]?.split(' ').flatMap(open) ?? [own!];
  return more ? all.map((one) => `${one}.${more}`) : all;
};
const always = table.always.split(' ');

interface ReadRow extends Row {
  /** For each thing that has to be said, by what it can be. */
  needs: string[][];
  allows: string[];
}

export const rows = (table.rows as Row[]).map((row): ReadRow => {
  const needs = row.says.split(' ').map((one) => one.split('|').flatMap(open));
  const may = row.may.split(' ').flatMap(open);
  return { ...row, needs, allows: [...always, ...may, ...needs.flat()] };
});

function isFitting(row: ReadRow, tokens: Token[]): boolean {
  const left = [...tokens];
  const isSaid = row.needs.every((types) => {
    const at = left.findIndex((one) => types.includes(typeOf(one)));
    if (at >= 0) left.splice(at, 1);
    return at >= 0;
  });
  const isWanted = tokens.some(({ is }) => is === 'want');
  return (
    isSaid &&
    !tokens.some(({ is }) => is === row.without) &&
    // "My sister wants to see the tower" asks for it, and "my sister sees the tower" doesn't.
    left.every(
      (one) =>
        isMark(one) || row.allows.includes(one.is) || (isWanted && ['they', 'is'].includes(one.is)),
    )
  );
}

export interface Made {
  order: Order;
  tokens: Token[];
  /** None has been needed for what is known by its sound. */
  row?: Row;
  unclear: Ask[];
  /** It is about all other days than those that are named. */
  isRest: boolean;
}

/**
 * The order of the first row that fits. All that must be said is there, no other code is, and every mark
 * has got its place in the order.
 */
export function orderOf(tokens: Token[], plan: SeenPlan, around: Days = null): Made | null {
  for (const row of rows) {
    if (!isFitting(row, tokens)) continue;
    const said = saidIn(tokens, plan, around);
    const order = make(row, said);
    if (order && order.days?.length !== 0 && !said.left().some(isMark))
      return { order, tokens, row, unclear: said.unclear, isRest: said.says('rest') };
  }
  return null;
}
