import { readReceipt } from './readReceipt';

const CAFE = `Café Central
12.03.2031  14:05
2 Espresso   5,00
Torte        4,50
Summe EUR    9,50
Bar         20,00`;

test.each([
  [CAFE, ['Café Central', 9.5, 'EUR', 'food', '2031-03-12']],
  ['Taxi 12.50 GBP.jpg', ['Taxi', 12.5, 'GBP', 'transportation', null]],
  ['Hotel Sakura\n合計 ￥15,000', ['Hotel Sakura', 15000, 'JPY', 'hotel', null]],
  ['Museum\n2031-05-02\nTotal 18.00', ['Museum', 18, 'CHF', 'activities', '2031-05-02']],
  ['IMG_20310312.jpg', null],
  ['A letter to my sister, written on 12.03.2031', null],
])('%j is read as %j', (text, read) => {
  const found = readReceipt(text, 'CHF');
  const { merchant, amount, currency, category, expense_date } = found ?? {};
  expect(found && [merchant, amount, currency, category, expense_date]).toEqual(read);
});
