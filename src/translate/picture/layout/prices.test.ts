/*
 * Checks which short texts count as a price and nothing else, which unit is found in them, and how
 * they read in English.
 */
import { extractCurrencyUnit, isPriceOnlyText, translatePriceText } from './prices';

test.each([
  ['¥1,280', '1,280 Yuan/Yen', '¥'],
  [' 1,280円 ', '1,280 Yen', '円'],
  ['￥22', '22 Yuan/Yen', '¥'],
  ['5美元', '5 USD', '美元'],
  ['12.50 eur', '12.50 eur', undefined],
  ['₩ 9 000', '9 000 Won', '₩'],
])('%j is a price', (text, english, unit) => {
  expect(isPriceOnlyText(text)).toBe(true);
  expect(translatePriceText(text, 'en')).toBe(english);
  expect(extractCurrencyUnit(text)).toBe(unit);
  // 'en-GB' is not the exact code 'en', so it gets the printed text, only trimmed.
  for (const target of ['en-GB', 'fr']) expect(translatePriceText(text, target)).toBe(text.trim());
});

test.each(['USD 12', '12.50', 'Set A ¥980', '套餐 5元', ''])('%j is no price', (text) => {
  expect(isPriceOnlyText(text)).toBe(false);
});
