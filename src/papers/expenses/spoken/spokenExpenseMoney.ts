import officialNames from '@/core/texts/currencyNames.json';
import { plainText } from '@/sentences/plainRequest';

import words from './spokenExpenseWords.json';

export const LETTER = 'a-z\\u0620-\\u06ff';
const SPACED = new RegExp(`^[${LETTER}]+$`);

/** "Dollar canadien" finds "dollars canadiens" too, and "krona" finds "kronor". */
function inflected(word: string): string {
  if (!SPACED.test(word) || word.length < 3) return word.replace('$', '\\$');
  return word.length > 4 ? `${word.slice(0, -1)}[${LETTER}]{0,3}` : `${word}(?:e?s|ا|ات)?`;
}

/** The source of a pattern for names of money in a plain text. */
export function anyMoney(names: string[]): string {
  const longestFirst = names.map(plainText).sort((one, other) => other.length - one.length);
  const sources = longestFirst.map((name) => {
    // "ドンキ" is a shop. Other letters may go on after their money: "500円カレー".
    const ending = [LETTER, 'ァ-ー'].find((letters) => new RegExp(`[${letters}]$`).test(name));
    return name.split(/[ -]/).map(inflected).join('[ -]?') + (ending ? `(?![${ending}])` : '');
  });
  return `(?:${sources.join('|')})`;
}

const besideFigure = (money: string) => ({
  before: new RegExp(`(?<![${LETTER}])${money}[. ]*$`, 'u'),
  after: new RegExp(`^ ?(?:(?:de|in|en) |块)?${money}`, 'u'),
});

function learnMoney() {
  const spoken: Partial<Record<string, string[]>> = words.currencies;
  const currencies = Object.entries(officialNames).map(([code, names]) => ({
    code,
    names: [code, ...Object.values(names), ...(spoken[code] ?? [])],
  }));
  const all = [...currencies, { code: '', names: [...words.severalCountries, ...words.coins] }];
  const any = anyMoney(all.flatMap(({ names }) => names));
  // "Jamaican dollars", "豪ドル", "J$"
  const country = `(?:[${LETTER}]+[ -]|\\p{Script=Han}{1,2}|[a-z]+(?=\\p{Sc}))?`;
  return {
    known: all.map(({ code, names }) => ({ code, ...besideFigure(anyMoney(names)) })),
    unknown: [{ code: '', ...besideFigure(`${country}(?:${any}|\\p{Sc}|币)`) }],
  };
}
/** Patterns take a while to compile, and few requests name money. */
let learned: ReturnType<typeof learnMoney> | undefined;

interface NamedMoney {
  /** Empty for money that only the traveller can tell apart, such as "pesos". */
  code: string;
  length: number;
}

/** The money that is named right before or after a figure. The longest name counts: "A$" is no "$". */
export function moneyAt(side: 'before' | 'after', text: string): NamedMoney | undefined {
  const { known, unknown } = (learned ??= learnMoney());
  const find = (some: typeof known): NamedMoney | undefined =>
    some
      .map((money) => ({ code: money.code, length: money[side].exec(text)?.[0].length ?? 0 }))
      .filter(({ length }) => length)
      .sort((one, other) => other.length - one.length)[0];
  return find(known) ?? find(unknown);
}
