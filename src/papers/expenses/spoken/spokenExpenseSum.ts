import { parseSpokenDay, readNumber } from '@/sentences/parseSpokenDay';
import { plainText } from '@/sentences/plainRequest';
import { readTypedAmount } from '@/wording/readTypedAmount';

import { anyMoney, LETTER, moneyAt } from './spokenExpenseMoney';
import words from './spokenExpenseWords.json';

const MANY = new Map(Object.entries(words.many).map(([word, many]) => [plainText(word), many]));
const manyWords = [...MANY.keys()];
const isSpaced = (word: string) => new RegExp(`[${LETTER}]`).test(word);
const END = `(?![${LETTER}])`;
const SPACED_MANY = `(?:${manyWords.filter(isSpaced).join('|')})${END}`;
const TIMES = `(?:${manyWords.filter((word) => !isSpaced(word)).join('|')}|${SPACED_MANY})`;
const AND = '(?:(?:and|und|et|y|con) |و ?)?';
const FIGURE = '\\d+(?:[.,]\\d+)*';
const COINS = anyMoney(words.coins);

/** Numbers in words. They aren't read, and neither is a figure beside them. */
const SPELT = [
  `(?<![${LETTER}])${AND}(?:(?:an?|une?|eine?) )?(?:(?:${words.otherNumbers.join('|')})${END}|${SPACED_MANY})`,
  '[一二两三四五六七八九十百千万](?:[一二两三四五六七八九十百千万]+|(?=[块元円欧]))|(?<=\\d块)[二三四五六七八九]|半',
  '[일이삼사오육칠팔구십백천만]{2,}',
].join('|');
/** "12.50", "3 thousand", "1万5千", or a number in words. */
const NUMBER = new RegExp(
  `${FIGURE}(?: ?${TIMES} ?${AND}${FIGURE})*(?: ?${TIMES})?|${SPELT}`,
  'gu',
);
const PART = new RegExp(`(${FIGURE}) ?(${TIMES})?`, 'gu');

/** "12 euros 50 for lunch", but not "20 euros 10 beers". */
const WITH_COINS = new RegExp(
  `(?<![.,]\\d*)(\\d) ?(\\p{Sc}|\\p{L}+) ?${AND}(\\d\\d)(?!\\d)` +
    `(?: ?${COINS}|(?= ?(?:$|[.,!]|(?:${words.afterSums.join('|')})${END})))`,
  'gu',
);
const COINS_ALONE = new RegExp(`(?<![\\d.,])(\\d\\d?) ?(?:euro ?)?(${COINS})`, 'gu');

/** Of "thirty-five", "treinta y cinco" and "cent cinq", the last word is no sum. */
const WORD_ALONE =
  /(?<![\p{L}-]|(?<!\p{L})(?:and|und|et|y|cent|ciento|hundred|mil|mille|thousand|tausend) )\p{L}+(?= )/gu;

/** The plain text of a request in which each sum is one figure before its money. */
const withWholeSums = (request: string) =>
  plainText(request.replace(parseSpokenDay(request)?.phrase ?? '', ' '))
    .replace(/٫/g, '.')
    .replace(/(?<=\d)(?:٬(?=\d)|[.,]-)/g, '')
    .replace(/(?<![\d.,])\d{1,3}(?:[ ']\d{3})+(?!\d)/g, (sum) => sum.replace(/\D/g, ''))
    .replace(/(\d)块(\d)(?!\d)毛?/g, '$1.$2块')
    .replace(WORD_ALONE, (word, at: number, text: string) => {
      const number = readNumber(word);
      return number && moneyAt('after', text.slice(at + word.length)) ? String(number) : word;
    })
    .replace(WITH_COINS, (said, last: string, money: string, coins: string) =>
      moneyAt('after', money) ? `${last}.${coins} ${money}` : said,
    )
    .replace(COINS_ALONE, (_, figure: string, coins) => `0.${figure.padStart(2, '0')} ${coins}`);

/** "1万5千" as "15000"; "4.50" stays as it was said, for the form to read. */
function amountOf(number: string): string | undefined {
  const parts = [...number.matchAll(PART)].map(([, figure = '', many]) => ({
    figure,
    value: readTypedAmount(figure, '') ?? NaN,
    times: MANY.get(many ?? '') ?? 1,
  }));
  const last = parts.at(-1);
  if (!last) return undefined;
  if (parts.length === 1 && last.times === 1) return last.value >= 0 ? last.figure : undefined;
  // "1万5" is 15000 in Chinese, and 10005 elsewhere.
  if (last.times === 1 && last.figure.length === 1) return undefined;
  const total = parts.reduce((sum, { value, times }) => sum + value * times, 0);
  return total >= 0 ? String(Number(total.toFixed(2))) : undefined;
}

interface SpokenSum {
  /** Missing where something beside it wasn't read: a wrong sum is worse than none. */
  amount?: string;
  /** Empty for money that only the traveller can tell apart; missing where none was named. */
  currency?: string;
}

/** "MAD 200": money that no list has. */
const OTHER_CODE = /(?<!\p{L})[A-Z]{3} ?\d|\d ?[A-Z]{3}(?!\p{L})/u;

/** What was paid, by a request that names one sum. */
export function spokenSum(request: string): SpokenSum {
  const text = withWholeSums(request);
  const numbers = [...text.matchAll(NUMBER)].map(({ 0: number, index }) => {
    const end = index + number.length;
    const behind = moneyAt('after', text.slice(end));
    const currency = (behind ?? moneyAt('before', text.slice(0, index)))?.code;
    return { number, index, end: end + (behind?.length ?? 0), currency };
  });
  const isApart = (from = 0, to = text.length) => /[\p{L}(;]/u.test(text.slice(from, to));
  const sums = numbers.map(({ number, index, end, currency }, at) => {
    const [last, next] = [numbers[at - 1], numbers[at + 1]];
    const isWhole = (!last || isApart(last.end, index)) && (!next || isApart(end, next.index));
    return { amount: isWhole ? amountOf(number) : undefined, currency };
  });
  // "On day 2 we paid 30 euros": the one with a currency is meant.
  const named = sums.filter(({ currency }) => currency !== undefined);
  const bare = sums.filter((_, at) => /\d/.test(numbers[at].number));
  const [sum, another] = named.length ? named : bare;
  const currency = sum?.currency ?? (OTHER_CODE.test(request) ? '' : undefined);
  return { amount: another ? undefined : sum?.amount, currency };
}
