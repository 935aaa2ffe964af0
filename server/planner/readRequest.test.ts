/*
 * Checks how a free-text request is read, from the query to the wish or the refusal. Each wish is
 * flattened into one short line, so that a table of queries in several languages can be compared
 * with plain strings. A last test covers a query without a place, where the traveller's position
 * decides.
 */
import { readRequest } from './readRequest';
import type { WishedPlace } from './wish.types';

/**
 * Fixed, so that dates without a year have one answer: "next month" is month 4, and "3 to 8 June"
 * begins on 2027-06-03.
 */
const today = '2027-03-10';

const nameOf = (place: WishedPlace) => {
  if (place.type === 'city') return place.city.city;
  return place.type === 'town'
    ? place.town.name
    : place.type === 'country'
      ? place.code
      : place.name;
};

function read(query: string): string {
  const result = readRequest({ query, focusTags: [], today });
  if ('refused' in result) return result.refused;
  const { places, days, fromDate, month, taste } = result.wish;
  // Defaults leave no mark: 0 kids, budget 2 and a normal pace turn falsy and are filtered out, so
  // "Lisbon" reads as just "Lisbon 3". The order here is the order in the expected strings.
  const marks = [
    fromDate,
    month && `month ${month}`,
    taste.kids && `${taste.kids} kids`,
    taste.budget !== 2 && `budget ${taste.budget}`,
    taste.pace !== 'normal' && taste.pace,
    ...taste.interests,
  ];
  return [`${places.map(nameOf).join('+')} ${days}`, ...marks.filter(Boolean)].join(', ');
}

// Both ends of a range count, so 3 to 8 June makes 6 days, and the dates win over "eine Woche"
// beside them.
test.each([
  // The same wish in eight languages.
  ['5 days in Lisbon with two kids', 'Lisbon 5, 2 kids'],
  ['去里斯本玩五天，带两个孩子', 'Lisbon 5, 2 kids'],
  ['Cinco días en Lisboa con dos niños', 'Lisbon 5, 2 kids'],
  ['Cinq jours à Lisbonne avec deux enfants', 'Lisbon 5, 2 kids'],
  ['子供2人とリスボン5日間', 'Lisbon 5, 2 kids'],
  ['5 Tage Lissabon mit zwei Kindern', 'Lisbon 5, 2 kids'],
  ['리스본 5일, 아이 2명', 'Lisbon 5, 2 kids'],
  ['خمسة أيام في لشبونة مع 2 أطفال', 'Lisbon 5, 2 kids'],
  // Dates, lengths and months.
  ['Rome from 3 to 8 June', 'Rome 6, 2027-06-03'],
  ['Paris, Dec 30 to Jan 2', 'Paris 4, 2027-12-30'],
  ['Eine Woche Wien vom 3. bis 8. Juni', 'Vienna 6, 2027-06-03'],
  ['6月3日から8日まで東京', 'Tokyo 6, 2027-06-03'],
  ['من 3 إلى 8 يونيو في القاهرة', 'Cairo 6, 2027-06-03'],
  ['Rome in February, 3 days', 'Rome 3, month 2'],
  ['We may visit Rome for 3 days', 'Rome 3'],
  ['서울 3박 4일', 'Seoul 4'],
  ['Lisbon', 'Lisbon 3'],
  ['a week in Portugal next month', 'PT 7, month 4'],
  // Places.
  ['a weekend in Rome and Florence in May', 'Rome+Florence 2, month 5'],
  ['رحلة إلى إيطاليا لمدة أسبوعين', 'IT 14'],
  ['Ljubljana and Vienna in 5 days', 'Ljubljana+Vienna 5'],
  ['I want to fly from London to Rome for 5 days', 'Rome 5'],
  ['from Lisbon to Porto in 6 days', 'Lisbon+Porto 6'],
  ['A nice weekend in Paris', 'Paris 2'],
  ['スタイリッシュなパリ3日間', 'Paris 3'],
  ['رحلة رومانسية إلى لشبونة 4 أيام', 'Lisbon 4'],
  // Tastes.
  ['Zwei Wochen in Japan, entspannt, mit kleinem Budget', 'JP 14, budget 1, relaxed'],
  ['Essen in Lissabon, 3 Tage', 'Lisbon 3, foodie_experiences'],
  ['New York 4 days luxury nightlife', 'New York 4, budget 3, nightlife'],
  // No trips.
  ['Write me a poem about love', 'no_trip'],
  ['What is the capital of France?', 'no_trip'],
  ['A trip to the moon', 'unknown_place'],
])('%s', (query, wish) => expect(read(query)).toBe(wish));

test('a trip without a place goes where the traveller is', () => {
  // No city is named, so the one within 60 km of this point is taken.
  const near = { latitude: 41.9, longitude: 12.5 };
  const result = readRequest({ query: 'a relaxed weekend', focusTags: [], near, today });
  // A refusal yields false here and fails the comparison.
  expect('wish' in result && result.wish.places.map(nameOf)).toEqual(['Rome']);
});
