import { priceBreakdown } from './cardFee';

test.each([
  ['100', 100, 3.3, 103.3],
  [99.99, 99.99, 3.3, 103.29],
  [250.5, 250.5, 7.79, 258.29],
  [1234.56, 1234.56, 37.18, 1271.74],
  // Just below half a cent in binary, and exactly half a cent.
  [1.005, 1, 0.34, 1.34],
  [12.345, 12.35, 0.68, 13.03],
  [0.01, 0.01, 0.31, 0.32],
  [0, 0, 0, 0],
  ['', 0, 0, 0],
  ['abc', 0, 0, 0],
  [-5, 0, 0, 0],
])('%s costs %d and a fee of %d: %d', (amount, base, serviceFee, total) => {
  expect(priceBreakdown(amount)).toEqual({ base, serviceFee, total });
});
