/*
 * Checks what is read out of one spoken sentence, and that requests telling of no new spending
 * give undefined.
 */
import { spokenExpense } from './spokenExpense';

// Of "day 2" and "30 pounds" only the second has a currency, so 30 wins; 3만 is multiplied out, 3 ×
// 10,000 = 30000.
test.each([
  ['I spent 15 euros on a taxi', '15', 'EUR', 'taxi', 'transportation'],
  ['We paid 12,50 € for museum tickets', '12,50', 'EUR', 'museum tickets', 'other'],
  ['On day 2 I paid 30 pounds for lunch', '30', 'GBP', 'lunch', 'food'],
  ['점심에 3만원 썼어', '30000', 'KRW', '점심', 'food'],
  ['دفعت ٢٠ يورو للتاكسي', '20', 'EUR', 'تاكسي', 'transportation'],
  // The trip knows its currency, and no list knows hats.
  ['We paid 30 for a hat', '30', undefined, 'We paid 30 for a hat', 'other'],
])('%s', (request, amount, currency, description, category) => {
  expect(spokenExpense(request)).toEqual({ amount, currency, description, category });
});

test.each(['Show my expenses', 'Delete the 20 euros for the taxi'])(
  '%s: nothing new',
  (request) => {
    expect(spokenExpense(request)).toBeUndefined();
  },
);
