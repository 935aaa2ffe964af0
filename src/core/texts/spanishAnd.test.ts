/*
 * Checks spanishAnd on names that begin with the sound of "i" and on near misses.
 */
import { spanishAnd } from './spanishAnd';

test('Spanish says "e" before the sound of "i", and "y" before all others', () => {
  const said = (names: string[]) => names.map(spanishAnd).join(' ');
  expect(said(['inglés', 'Iglesia de São Roque', 'Hilton', '«Ibiza»'])).toBe('e e e e');
  // In "hielo" and "Iago" a vowel follows the "i", which the pattern rejects.
  expect(said(['francés', 'hielo', 'Iago', 'Hotel Roma', '7 días'])).toBe('y y y y y');
});
