/*
 * Pins down which rule wins and what cancels one: landing silences the airport, and a kayak
 * silences the catamaran but not the ferry, whose rule has no exception.
 */
import { detectTransportFromText } from './detectTransportFromText';

test.each([
  ['Drive to the airport', 'car'],
  ['We land at the airport', null],
  ['From the airport', 'plane'],
  ['Kayak tour', null],
  ['Catamaran and kayak', null],
  ['Kayak rental and ferry', 'boat'],
  ['Island-hopping day', 'boat'],
  ['Book a flight 2 weeks ahead', 'plane'],
  ['The flight 204', null],
  ['A pilgrimage  route by bike', 'walking'],
  ['High-speed rail to Kyoto', 'train'],
  ['Rent a small car', 'car'],
  ['Business lunch', null],
  [null, null],
])('%p speaks of %p', (text, mode) => {
  expect(detectTransportFromText(text)).toBe(mode);
});
