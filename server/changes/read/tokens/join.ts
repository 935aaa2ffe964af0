import type { Token } from './token';

/**
 * What tokens mean together: "ordinal day" is a day. `|` is either, and before a `~` words of no meaning
 * may stand: "the last night ~in Rome".
 */
export type Rule = [says: string, is: string, value: (...values: never[]) => unknown];

const fits = (token: Token | undefined, says: string, isFirst: boolean) => {
  const mayBeApart = isFirst || says.startsWith('~');
  return (
    !!token &&
    (mayBeApart || !(token.isApart || token.isThe || token.isA)) &&
    says.replace('~', '').split('|').includes(token.is)
  );
};

/** Rules come one after the other, each from left to right; one that gives undefined doesn't count. */
export function join(tokens: Token[], rules: Rule[]): Token[] {
  const now = [...tokens];
  for (const [says, is, value] of rules) {
    const types = says.split(' ');
    for (let at = 0; at + types.length <= now.length; at += 1) {
      if (!types.every((type, index) => fits(now[at + index], type, index === 0))) continue;
      const some = now.slice(at, at + types.length);
      const made = value(...(some.map((one) => one.value) as never[]));
      if (made === undefined) continue;
      const said = some.map((one) => one.said).join(' ');
      const { isThe, isA, isApart, small } = some[0];
      const sort = some.find((one) => one.sort)?.sort;
      const names = is.split(' ');
      const values = names.length > 1 ? (made as unknown[]) : [made];
      now.splice(
        at,
        types.length,
        ...names.map((name, index) => ({
          is: name,
          value: values[index],
          said,
          by: says,
          ...(index === 0 && {
            isThe,
            isA,
            isApart,
            ...(small && { small }),
            ...(sort && { sort }),
          }),
        })),
      );
    }
  }
  return now;
}
