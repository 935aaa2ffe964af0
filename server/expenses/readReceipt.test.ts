/*
 * Holds readReceipt to receipts in many languages and layouts. The first table compares shop, sum,
 * currency, category and date, or expects null. The second looks at the sum and currency alone,
 * where several sums compete. The home currency is CHF throughout, so CHF in a result means that
 * the text gave no other.
 */
import { readReceipt } from './readReceipt';

/**
 * The 20,00 handed over is the largest sum here, yet 9,50 is expected. The date is read with the
 * day first.
 */
const CAFE = `Café Central
12.03.2031  14:05
2 Espresso   5,00
Torte        4,50
Summe EUR    9,50
Bar         20,00`;

// The letter must give null: its date is taken out before sums are looked for, or 12.03 could pass
// for a price.
test.each([
  [CAFE, ['Café Central', 9.5, 'EUR', 'food', '2031-03-12']],
  ['Restaurante O Fado\nTOTAL 42,00 €', ['Restaurante O Fado', 42, 'EUR', 'food', null]],
  ['ラーメン屋\n合計 ￥3,000', ['ラーメン屋', 3000, 'JPY', 'food', null]],
  ['Taxi 12.50 GBP.jpg', ['Taxi', 12.5, 'GBP', 'transportation', null]],
  ['Hotel Sakura\n合計 ￥15,000', ['Hotel Sakura', 15000, 'JPY', 'hotel', null]],
  ['Museum\n2031-05-02\nTotal 18.00', ['Museum', 18, 'CHF', 'activities', '2031-05-02']],
  ['IMG_20310312.jpg', null],
  ['A letter to my sister, written on 12.03.2031', null],
])('%j is read as %j', (text, read) => {
  const found = readReceipt(text, 'CHF');
  // The empty object lets null be taken apart, and the check below then still compares null
  // itself.
  const { merchant, amount, currency, category, expense_date } = found ?? {};
  expect(found && [merchant, amount, currency, category, expense_date]).toEqual(read);
});

// Where cash and change are both named, they must agree with the total: 1.300,00 less 65,44 is
// 1.234,56. A tip that was paid is included, 86,40 and 8,60 making 95, while suggested tips are
// not.
test.each([
  ['Chez Paul\nSous-total 52,00 €\nRemise 10,00 €\nTOTAL 42,00 €', 42, 'EUR'],
  ['Le Zinc\nSous-total\nRemise\nTotal\n52,00 €\n10,00 €\n42,00 €\nEspèces\n50,00 €', 42, 'EUR'],
  [
    'Rewe\nSUMME EUR 1.234,56\nBar EUR 1.300,00\nRückgeld EUR 65,44\nNetto 1.037,45',
    1234.56,
    'EUR',
  ],
  ['Gasthof\nGesamt inkl. MwSt 86,40 €\nTrinkgeld 8,60 €\nKartenzahlung 95,00 €', 95, 'EUR'],
  ['Diner\nTotal $43.55\nSuggested tip:\n18% $7.20\n20% $8.00', 43.55, 'USD'],
  ['Villa\nTotal €500.00\nDeposit paid €100.00\nBalance due on arrival €400.00', 100, 'EUR'],
  ['Hotel Sol\nTotal 400,00 €\nAnticipo 150,00 €\nPendiente de pago 250,00 €', 250, 'EUR'],
  ['Shop\nSubtotal    Discount    Total\n52.00    10.00    42.00\nGBP', 42, 'GBP'],
  ['Laden\nZwischensumme 60,00 €\nGutschein 15,00 €\nBezahlt 45,00 €', 45, 'EUR'],
  ['Boulangerie\nPain 3,00 €\nCafé 2,00 €\nEspèces 10,00 €\nRendu 5,00 €', 5, 'EUR'],
  ['饭店\n小计 ¥128.00\n优惠 ¥20.00\n实付 ¥108.00', 108, 'CNY'],
  ['居酒屋\n小計(税抜) 4,800\n値引 500\n合計(税込) 4,730\n現金 5,000\nおつり 270', 4730, 'JPY'],
  ['김밥천국\n소계 15,000\n할인 3,000\n합계 12,000\n받은금액 20,000\n거스름돈 8,000', 12000, 'KRW'],
  ['مقهى\nالمجموع الفرعي ١٬٢٥٠٫٠٠ جنيه\nخصم ٥٠٫٠٠ جنيه\nالإجمالي\n١٬٢٠٠٫٠٠ جنيه', 1200, 'EGP'],
])('of %j, what was paid counts', (text, amount, currency) =>
  expect(readReceipt(text, 'CHF')).toMatchObject({ amount, currency }),
);
