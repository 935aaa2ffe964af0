/** In the order in which they are looked for: a longer word comes before those that it contains. */
const CURRENCIES = [
  ['美元', 'USD'],
  ['欧元', 'EUR'],
  ['元', 'Yuan'],
  ['円', 'Yen'],
  ['圓', 'Yuan'],
  ['ドル', 'Dollar'],
  ['ユーロ', 'Euro'],
  ['₹', 'Rupee'],
  ['₽', 'Ruble'],
  ['₩', 'Won'],
  // Both China and Japan write it.
  ['¥', 'Yuan/Yen'],
  ['€', 'Euro'],
  ['£', 'Pound'],
  ['$', 'Dollar'],
] as const;

const SIGN = '[¥$€£₹₽₩]';
const CODE = 'USD|EUR|GBP|JPY|CNY|KRW|RMB';
const WORD = `(美元|欧元|元|円|圓|ドル|ユーロ|${CODE})`;

const CURRENCY = new RegExp(`${SIGN}|${WORD}`, 'i');
const PRICE = new RegExp(`^${SIGN}?[\\d,.\\s]+${WORD}?$`, 'i');
const PRICE_AT_END = new RegExp(`(${SIGN}\\s*\\d[\\d.,]*|\\d[\\d.,]*\\s*(元|円|圓|${CODE}))$`, 'i');

/** Readers of Chinese and Japanese often see the wide signs: ￥ for ¥. */
const narrow = (text: string) => text.normalize('NFKC').trim();

export const isPriceOnlyText = (text: string): boolean =>
  CURRENCY.test(narrow(text)) && PRICE.test(narrow(text));

export const endsWithPrice = (text: string): boolean => PRICE_AT_END.test(narrow(text));

const currencyOf = (text: string) => CURRENCIES.find(([unit]) => narrow(text).includes(unit));

/** The sign or the word, as it is printed. */
export const extractCurrencyUnit = (text: string): string | undefined => currencyOf(text)?.[0];

/** "1,280円" is "1,280 Yen" in English. Other languages keep what is printed. */
export function translatePriceText(text: string, target: string): string {
  const [amount] = narrow(text).match(/[\d,.\s]*\d[\d,.\s]*/) ?? [];
  const currency = currencyOf(text);
  return target === 'en' && amount && currency ? `${amount.trim()} ${currency[1]}` : text.trim();
}
