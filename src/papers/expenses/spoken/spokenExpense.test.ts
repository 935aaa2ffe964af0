/*
 * Runs whole sentences in several languages through spokenExpense and checks what it fills in of
 * the form. Amounts are strings: a lone figure stays as it was said, so "12,50" keeps its comma,
 * while figures with a multiplier are worked out.
 */
import { spokenExpense } from './spokenExpense';

test.each([
  ['I spent 15 euros on a taxi', '15', 'EUR', 'taxi', 'transportation'],
  ['We paid 12,50 € for museum tickets', '12,50', 'EUR', 'museum tickets', 'other'],
  ['On day 2 I paid 30 pounds for lunch', '30', 'GBP', 'lunch', 'food'],
  ['J’ai payé 18,40 € de glaces', '18,40', 'EUR', 'glaces', 'food'],
  ['점심에 3만원 썼어', '30000', 'KRW', '점심', 'food'],
  ['お昼に2400円使った', '2400', 'JPY', 'お昼', 'food'],
  ['دفعت ٢٠ يورو للتاكسي', '20', 'EUR', 'تاكسي', 'transportation'],
  // The form knows the traveller's own currency, and no list knows hats.
  ['We paid 30 for a hat', '30', undefined, 'We paid 30 for a hat', 'other'],
])('%s', (request, amount, currency, description, category) => {
  // toEqual takes an undefined currency and a missing one as the same.
  expect(spokenExpense(request)).toEqual({ amount, currency, description, category });
});

// "1万5千" is 1 × 10000 + 5 × 1000, so 15000. In "1万5" the last digit has no multiplier and could
// mean 5 or 5000, so no amount is given. Two sums in one request also leave the amount out, but
// the currency of the first stays.
test.each([
  ['ランチに1万5千円払った', '15000', 'JPY'],
  ['점심에 1만5천원 썼어', '15000', 'KRW'],
  ['晚饭花了1.13万日元', '11300', 'JPY'],
  ['打车花了12块5', '12.5', 'CNY'],
  ["J'ai payé 1 500 € pour l'hôtel", '1500', 'EUR'],
  ['دفعت ٢٠٫٥ يورو للتاكسي', '20.5', 'EUR'],
  ['Ich habe 12 Euro 50 fürs Taxi bezahlt', '12.50', 'EUR'],
  ['Pagué 3 mil yenes por la cena', '3000', 'JPY'],
  ['Pagué once euros por la cena', '11', 'EUR'],
  ['Pagué treinta y cinco euros', undefined, undefined],
  ['We paid 50 cents for the toilet', '0.50', ''],
  // Something beside the figure isn't read.
  ['I paid 20 euros 10 beers', undefined, 'EUR'],
  ['I paid 2 and a half euros for coffee', undefined, 'EUR'],
  ['J’ai payé mille 500 yens', undefined, 'JPY'],
  ['晚饭花了1万5', undefined, undefined],
  ['We paid 15 euros for the taxi and 20 euros for lunch', undefined, 'EUR'],
  ['I paid CHF 20 for coffee', '20', 'CHF'],
  ['We paid HK$200 for lunch', '200', 'HKD'],
  ["J'ai payé 30 dollars canadiens", '30', 'CAD'],
  ['午饭花了500台币', '500', 'TWD'],
  // Money of several countries, or of one that no list has.
  ['We paid 300 kronor for lunch', '300', ''],
  ['We paid 30 Jamaican dollars', '30', ''],
  ['We paid 200 MAD for the taxi', '200', ''],
])('%s: %s in %j', (request, amount, currency) => {
  expect(spokenExpense(request)).toMatchObject({ amount, currency });
});

// Ride words count only as whole words: "business" holds "bus" and "cabbage" holds "cab", yet
// neither is a ride. German compounds that end in "bahn" are.
test.each([
  ['business cards', 'other'],
  ['cabbage', 'other'],
  ['the buses', 'transportation'],
  ['die Straßenbahn', 'transportation'],
])('%s: %s', (goods, category) => {
  expect(spokenExpense(`I paid 20 euros for ${goods}`)).toMatchObject({ category });
});

// The second names a sum and a ride, but asks to take something away, so it must not begin a form.
test.each(['Show my expenses', 'Delete the 20 euros for the taxi'])(
  '%s: nothing new',
  (request) => {
    expect(spokenExpense(request)).toBeUndefined();
  },
);
