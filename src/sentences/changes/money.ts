import { NAMED_MONEY } from '../marks';
import { plainRequest, plainText } from '../plainRequest';
import words from './moneyWords.json';

const any = (list: string[]) =>
  `(?:${list.map((word) => plainText(word).replace('$', '\\$')).join('|')})`;
const SIGN = any(words.signs);
const WORD = `(?:${any(words.words)}(?!'?\\p{L})|${any(words.joined)})`;
const FIGURE = '\\d+(?:[.,]\\d+)*';
const SPELT = '[一二两三四五六七八九十百千万]+';

const money = [
  `${SIGN} ?${FIGURE}`,
  `(?:${FIGURE} ?(?:万|만|천|k)?|${SPELT}) ?(?:de )?(?:${SIGN}|${WORD})`,
  // "Twenty euros"
  `(?<=\\p{L}[ -])${any([...words.words, ...words.joined])}(?!'?\\p{L})`,
  // "Ice cream 4.50", but no "8.30 pm"
  `(?<![\\d.,:])\\d+[.,]\\d\\d(?![\\d.,:]| ?${any(words.notMoney)}(?!\\p{L}))`,
].join('|');

/** The plain text of a request in which each sum of money is one sign. */
const marker = (sum: RegExp) => (request: string) =>
  plainRequest(plainText(request).replace(sum, ` ${NAMED_MONEY} `)).text;

export const markMoney = marker(new RegExp(money, 'gu'));
/** Who has paid "30 for the taxi" names no currency. */
export const markFigures = marker(new RegExp(`${money}|${FIGURE}`, 'gu'));
