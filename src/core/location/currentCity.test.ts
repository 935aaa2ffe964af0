/*
 * Checks where the name of a city comes from: the phone's own lookup when there is a position, the
 * backend's view of the IP address when there is none. The faked backend notes which of its known
 * paths were asked, so the first test can show that a position never gets the city of the address.
 */
import { location } from '@/platform/location/location';

import { resolveCurrentCity } from './currentCity';

const here = { latitude: 38.7, longitude: -9.1 };

/** Whoever is asked by this phone, which doesn't tell where it is. */
function backend(answers: Record<string, object>) {
  jest.spyOn(location, 'permission').mockResolvedValue('denied' as never);
  jest.spyOn(console, 'warn').mockReturnValue();
  const asked: string[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    // A path that `answers` doesn't hold gets status 500 and isn't noted.
    const name = Object.keys(answers).find((path) => String(address).includes(path));
    if (name) asked.push(name);
    return new Response(JSON.stringify(name ? answers[name] : {}), { status: name ? 200 : 500 });
  });
  return asked;
}

afterEach(() => jest.restoreAllMocks());

test('the city of a position is that of the phone, and none is made up for the open sea', async () => {
  const asked = backend({ '/user_location': { city: 'London' } });
  const placeAt = jest.spyOn(location, 'placeAt').mockResolvedValue({ city: ' Lisbon ' } as never);
  expect(await resolveCurrentCity(here)).toBe('Lisbon');
  // Now the phone has no name either, and the reverse lookup at the backend fails, which leaves
  // the city empty.
  placeAt.mockResolvedValue(null as never);
  expect(await resolveCurrentCity(here)).toBe('');
  expect(asked).toEqual([]);
});

test('without a position the backend says it, and a failure says nothing', async () => {
  backend({ '/user_location': { city: 'London' } });
  expect(await resolveCurrentCity()).toBe('London');
  backend({});
  expect(await resolveCurrentCity()).toBe('');
});
