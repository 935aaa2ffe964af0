/*
 * Pins the order of a trip's speech languages: local ones first, the traveller's own last, without
 * repeats.
 */
import { tripSpeechLanguages } from './tripLanguages';

test('a trip needs what is spoken there, and what its traveller speaks', () => {
  const trip = { country_codes: ['CH', 'IT'] };
  expect(tripSpeechLanguages(trip, 'ja-JP')).toEqual(['de', 'it', 'fr', 'ja']);
  expect(tripSpeechLanguages(trip, 'fr')).toEqual(['de', 'it', 'fr']);
});
