import { isTreat } from '../../../planner/guide/treats';
import { spelt } from '../../../planner/words/spellOut';
import { plainText } from '../../../planner/words/plainText';
import type { Token } from './token';
import lists from './doings.json';

const [words, endings, letters] = [lists.words, lists.endings, lists.letters].map((list) =>
  list.flatMap(spelt).map(plainText),
) as [string[], string[], string[]];

/** In any language: "tasting", "Töpferkurs". */
const isDoing = (said: string): boolean =>
  said.split(/[ -]/).some((word) => words.includes(word)) ||
  endings.some((ending) => said.endsWith(ending) && said.length > ending.length + 2) ||
  letters.some((some) => said.includes(some));

/** What can stand in the name of such a thing: "pasta making class", "hot air balloon ride". */
const inName = ['?', 'dish', 'tell', 'see', 'of', 'flight', 'kind'];
/** So many of these words stand beside the one that is meant. */
const BESIDE = 3;

function beside(all: Token[]): Token[] {
  const own = all.filter(({ is }) => is !== '-');
  const end = own.findIndex(({ is }) => !inName.includes(is));
  return own.slice(0, end < 0 ? BESIDE : Math.min(end, BESIDE));
}

/** "A tea ceremony", "a brewery tour": what one has there, and not where. */
const isHad = ({ is, value }: Token) =>
  is === 'kind' && (value === 'bar' || isTreat(value as string));

/** The words of a message, with those marked that name a class or a tour: it is done, and not seen. */
export const withDoings = (message: Token[]): Token[] =>
  message.map((token, at) => {
    const around = /^(?:\?|dish|tell)$/.test(token.is)
      ? [...beside(message.slice(0, at).reverse()), ...beside(message.slice(at + 1))]
      : isHad(token)
        ? [message[at - 1], message[at + 1]].flatMap((one) => one ?? [])
        : [];
    const isMeant = around.length > 0 || /^(?:\?|dish|tell|kind)$/.test(token.is);
    return isMeant && [token, ...around].some(({ said }) => isDoing(said))
      ? { ...token, isDone: true }
      : token;
  });

/** "Horse and carriage" */
const isPair = (one?: Token, other?: Token) => !!one?.isDone && !!other?.isDone;

/** "Learn to make pasta", "clase de cocina", "cycle across the Golden Gate Bridge" */
const links =
  /^(?:to|make|making|cook|up|of|across|through|around|along|in|an?|the|de[rs]?|du|l[ae]s?|une?|el|los|eine?n?|das|die)$/;

/** "Rent a boat", "dress up in a kimono" */
const isRent = (token?: Token) => /^(?:rent|hire|dress|louer|alquilar)$/.test(token?.said ?? '');

/** "Thai cooking class": the words around one of them that name it together. */
export function nameOfDoing(message: Token[], at: number): string {
  const isName = (token?: Token) =>
    !!token && (!!token.isDone || /^(?:\?|dish|kind|place)$/.test(token.is) || isDoing(token.said));
  const reach = (from: number, by: 1 | -1): number => {
    const isAnd = message[from + by]?.is === 'and' && isPair(message[from], message[from + 2 * by]);
    const isLink = (far: number) => links.test(message[from + far * by]?.said ?? '');
    const steps = isAnd ? 2 : ([1, 2, 3, 4].find((far) => !isLink(far)) ?? 1);
    const next = from + steps * by;
    // "A cooking class with a market visit"
    const isRented = isRent(message[next]) || isRent(message[from]);
    const isOther = !!message[by < 0 ? from : next]?.isA && !isRented;
    return isName(message[next]) && !isOther ? reach(next, by) : from;
  };
  const said = message.slice(reach(at, -1), reach(at, 1) + 1).map((token) => token.said);
  return said.join(/\p{Script=Han}|\p{Script=Katakana}/u.test(said[0]) ? '' : ' ');
}
