/*
 * Compares the whole list for each position, so the order of the codes counts as well as their
 * presence: Geneva must give Switzerland before France, and a spot in mid-ocean must give an empty
 * list.
 */
import { countriesAt } from './borders';

test.each([
  ['Tokyo', 35.68, 139.77, ['JP']],
  ['Copenhagen, across the water from Sweden', 55.68, 12.57, ['DK']],
  ['Maseru’s mountains, in a hole of South Africa', -29.5, 28.4, ['LS']],
  ['an island of Greece off Turkey', 36.6, 27.84, ['GR']],
  ['Suva, near the date line', -18.14, 178.44, ['FJ']],
  ['Honolulu', 21.31, -157.86, ['US']],
  ['Geneva, where France begins at the tram’s last stop', 46.2, 6.14, ['CH', 'FR']],
  ['Pristina', 42.66, 21.16, ['XK']],
  ['a beach, drawn as water', 38.69, -9.42, ['PT']],
  ['the middle of the Atlantic', 35, -40, []],
])('%s', async (_, latitude, longitude, countries) => {
  expect(await countriesAt({ latitude, longitude })).toEqual(countries);
});
