import { plainText } from '../../../planner/words/plainText';
import type { Token } from '../../orders/token';

const word = /[\p{L}\p{M}\d'’-]+/gu;
/** "Bocca della Verità", "Mund der Wahrheit" */
const links =
  /^(?:of|the|de|del|della|dei|degli|delle|di|da|des|du|la|le|les|los|las|el|der|von|vom)$/;
/** What says when or where something is wanted belongs to no name, however it is written. */
const own = ['days', 'part', 'meal', 'town', 'hour', 'date', 'sun', 'add', 'put', 'see', 'and'];
const parts = ['?', 'kind', 'kinds'];
/** Signs at the end of many a name that also mean something by themselves. */
const lastSign = /^[口场場寺塔宫宮殿院馆館园園桥橋山湖街路门門城堂泉楼樓村镇池洞坊亭碑]/u;

/** "Bocca" is all that is strange of "Bocca della Verità": the name as the traveller has written it. */
export function wholeName(piece: string, message: string, tokens: Token[]): string {
  const at = message.indexOf(piece);
  if (at < 0) return piece;
  const end = at + piece.length;
  if (/\p{Script=Han}$/u.test(piece)) return piece + (lastSign.exec(message.slice(end))?.[0] ?? '');
  const words = [...message.matchAll(word)];
  const typesOf = (plain: string) =>
    tokens.filter(({ said }) => said.split(' ').includes(plain)).map(({ is }) => is);
  const isPart = (index: number): boolean => {
    const [text] = words[index] ?? [''];
    const types = typesOf(plainText(text));
    if (types.some((is) => parts.includes(is))) return true;
    // "فم الحقيقة"
    if (/^ال/.test(text)) return !types.length;
    return index > 0 && /^\p{Lu}/u.test(text) && !types.some((is) => own.includes(is));
  };
  const isLink = (index: number) => links.test(plainText(words[index]?.[0] ?? ''));
  const reach = (from: number, step: 1 | -1): number => {
    let next = from + step;
    while (isLink(next)) next += step;
    // A comma ends a name.
    const [left, right] = [words[Math.min(from, next)], words[Math.max(from, next)]];
    const between = left && right && message.slice(left.index, right.index);
    return between && !/[,;.:!?]/.test(between) && isPart(next) ? reach(next, step) : from;
  };
  const first = words.findIndex(({ index }) => index >= at);
  const last = words.findLastIndex(({ index }) => index < end);
  if (first < 0 || last < first) return piece;
  const [from, to] = [words[reach(first, -1)]!, words[reach(last, 1)]!];
  return message.slice(from.index, to.index + to[0].length);
}
