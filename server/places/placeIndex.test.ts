/*
 * Checks that names in many languages and scripts lead to the right place as the first hit. The
 * first table searches all kinds of place, the second only airports.
 */
import { searchPlaces } from './placeIndex';

test.each([
  ['Eiffelturm', 'Eiffel Tower'],
  ['torre eiffel', 'Eiffel Tower'],
  ['埃菲尔铁塔', 'Eiffel Tower'],
  ['エッフェル塔', 'Eiffel Tower'],
  ['에펠탑', 'Eiffel Tower'],
  ['برج إيفل', 'Eiffel Tower'],
  ['Musei Vaticani', 'Vatican Museums and Sistine Chapel'],
  ['Venedig', 'Venice'],
  ['罗马', 'Rome'],
])('%s is %s', (query, name) => {
  expect(searchPlaces(query, { kinds: [], near: null })[0]?.name).toBe(name);
});

test.each([
  ['LHR', 'London Heathrow Airport (LHR)'],
  ['Lissabon', 'Humberto Delgado Airport (LIS)'],
  ['フィレンツェ', 'Florence Airport, Peretola (FLR)'],
  ['김포공항', 'Gimpo International Airport (GMP)'],
  ['関西空港', 'Kansai International Airport (KIX)'],
])('airports of %s', (query, name) => {
  // Limited to airports, the name of a city must find its airport instead of the city itself.
  expect(searchPlaces(query, { kinds: ['airport'], near: null })[0]?.name).toBe(name);
});
