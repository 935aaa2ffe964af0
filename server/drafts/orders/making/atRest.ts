import type { Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import { ends, says, type Token } from '../token';

/** Where one sits down for an hour or two. */
const restful = ['beach', 'park', 'garden', 'lake', 'river', 'spring', 'cafe'];

const isRestful = ({ is, value, case: role }: Token): boolean => {
  const kinds = is === 'place' ? (value as NamedPlace).kinds : is === 'kind' ? [value] : [];
  return !role && kinds.some((kind) => restful.includes(kind as string));
};

/** "After the park", "no beach", "공원 대신": that isn't where they rest. */
function isBeside(message: Token[], at: number): boolean {
  const isSaid = ({ is }: Token) => is !== '-';
  const said = message.slice(0, at).filter(isSaid);
  // "Except for the park"
  const isExcept = said.at(-1)?.is === 'for' && said.at(-2)?.is === 'except';
  const before = said.at(-1)?.is ?? '';
  const after = message.slice(at + 1).find(isSaid)?.is ?? '';
  return (
    isExcept ||
    /^(?:no|not|drop|instead|after|before|near|except)$/.test(before) ||
    after.startsWith('<')
  );
}

/** The part of a sentence that a token stands in. */
function partAround(message: Token[], at: number): Token[] {
  const isEnd = ({ is }: Token) => is === '|' || ends.includes(is);
  const end = message.findIndex((token, index) => index > at && isEnd(token));
  return message.slice(message.slice(0, at).findLastIndex(isEnd) + 1, end < 0 ? undefined : end);
}

const parts = ['forenoon', 'afternoon', 'evening'];

/** "Two hours to relax on the beach after lunch": they want the beach, and not only the time. */
export function restingThere(steps: Step[], message: Token[]): Step[] {
  const [deed, ...rest] = steps;
  const isOfTime =
    /^(?:free|ease calm|stay|put)$/.test(`${deed}`) || steps.slice(0, 3).join() === 'drop,all,but';
  if (!isOfTime || rest.includes('from') || rest.includes('to')) return steps;
  const since = message.findLastIndex(({ is }) => is === '|');
  const there = message.findIndex((token, at) => {
    if (at <= since || !isRestful(token) || isBeside(message, at)) return false;
    const part = partAround(message, at);
    // "Leave us Friday afternoon for the beach"
    const before = message.slice(0, at).findLast(({ is }) => is !== '-')?.is ?? '';
    const isFor = /^(?:for|to)$/.test(before);
    return says(part, 'free', 'ease') || (deed === 'free' && (isFor || says(part, 'length')));
  });
  const isOther = /^(?:put|stay|drop)$/.test(`${deed}`) && !rest.includes(there);
  if (there < 0 || isOther) return steps;
  const behind = (link: string): Step[] => {
    const at = rest.indexOf(link);
    return at < 0 || [rest[at + 1], rest[at + 2]].includes(there) ? [] : rest.slice(at, at + 2);
  };
  const place: Step[] = message[there]!.is === 'kind' ? ['own', there] : [there];
  const [length, on] = [behind('for'), behind('on')];
  const when = [...rest.filter((step) => parts.includes(`${step}`)), ...behind('after'), ...on];
  // "Let's relax in Central Park instead of the museum"
  const old = deed === 'put' ? behind('instead') : [];
  return [
    'put',
    ...place,
    ...old,
    ...when,
    ...(length.length ? ['stay', ...place, ...length, ...on] : []),
  ];
}
