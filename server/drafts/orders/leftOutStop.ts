import { ends, isWhat, type Token } from './token';

const inPlan = ['days', 'there'];
const others = ['hour', 'part', 'stops', 'all', 'rest'];
/** A date has nothing but its figure, and perhaps "nd". */
const isDate = ({ said }: Token) => /^\d+\p{Script=Latin}*$/u.test(said);

/** "Drop the last one on Saturday", "첫날 두 번째 거 빼줘": what is left out of a day by its place alone is a stop. */
export function withLeftOutStop(marks: Token[]): Token[] {
  return marks.map((token, at) => {
    const { is, value, said } = token;
    if (!(is === 'edge' || (is === 'ordinal' && !isDate(token)))) return token;
    const from = marks.findLastIndex((one, index) => index < at && ends.includes(one.is)) + 1;
    const end = marks.findIndex((one, index) => index > at && ends.includes(one.is));
    const clause = marks.slice(from, end < 0 ? undefined : end);
    const isLeftOut = clause.some((one) => one.is === 'drop') || clause.at(-1)!.is === 'no';
    const isOther = clause.some((one) => isWhat(one) || others.includes(one.is));
    if (!isLeftOut || isOther || !clause.some((one) => inPlan.includes(one.is))) return token;
    const nth = is === 'edge' ? (value === 'first' ? 1 : -1) : value;
    return { is: 'pick', value: [{ kind: 'stop', nth }], said };
  });
}
