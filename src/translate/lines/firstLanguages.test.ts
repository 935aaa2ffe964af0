import * as kickoff from '@/core/location/kickoffLocation';
import * as geocode from '@/core/location/reverseGeocode';
import * as readiness from '@/saving/ready/tripReadiness';

import { languageAround } from './firstLanguages';

afterEach(() => jest.restoreAllMocks());

test.each([
  ['JP', ['FR'], 'ja'],
  ['US', ['FR', 'DE'], 'fr'],
  [null, ['IT'], 'it'],
  ['GB', ['US'], null],
])('in %s with a trip to %j it is %s', async (isoCountryCode, countryCodes, language) => {
  jest.spyOn(kickoff, 'getKickoffLocation').mockResolvedValue({ latitude: 1, longitude: 1 });
  jest
    .spyOn(geocode, 'reverseGeocodeSafe')
    .mockResolvedValue({ city: null, region: null, country: null, isoCountryCode });
  jest.spyOn(readiness, 'refreshReadiness').mockResolvedValue();
  const trips = [{ countryCodes }] as unknown as readiness.ReadinessTrip[];
  jest.spyOn(readiness, 'getReadiness').mockReturnValue({ trips } as readiness.TripReadiness);
  expect(await languageAround()).toBe(language);
});
