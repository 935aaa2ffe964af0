/*
 * Checks which languages a trip calls for, and when getting them may touch the phone's recogniser
 * or the network. One trip is run twice, in the background on mobile data and then at the
 * traveller's request on Wi-Fi, with spies showing what each run asked for.
 */
import { setNetwork } from '@/platform/network/network.node';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';

import { refreshSpeechCapability } from '@/hearing/capability/speechCapability';
import { languageSupport } from './languageSupport';
import { ensureTripSpeechPacks, tripSpeechLanguages } from './tripSpeechPacks';

const trip = { id: 5, country_codes: ['CH', 'IT'] };

test('a trip needs what is spoken there, and what its traveller speaks', () => {
  expect(tripSpeechLanguages(trip, 'ja-JP')).toEqual(['de', 'it', 'fr', 'ja']);
  expect(tripSpeechLanguages(trip, 'fr')).toEqual(['de', 'it', 'fr']);
});

test('the phone is asked only for travellers who look, and models wait for Wi-Fi', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  recogniserPhone.offered = ['de-DE'];
  await refreshSpeechCapability({ force: true });
  const install = jest.spyOn(systemRecogniser, 'installPack');
  // A set, so that a part named for several languages counts once.
  const fetched = new Set<string>();
  jest
    .spyOn(languageSupport, 'fetch')
    .mockImplementation(async (parts) => parts.forEach(({ key }) => fetched.add(key)));
  const mobile = { connected: true, reachable: true, wifi: false, metered: true };

  setNetwork(mobile);
  // Awaited to its end, since both calls share the key "trip:5" and a second one made meanwhile
  // would only join the first.
  await ensureTripSpeechPacks(trip, { userLanguage: 'ja' });
  expect([install.mock.calls, [...fetched]]).toEqual([[], []]);

  setNetwork({ ...mobile, wifi: true, metered: false });
  await ensureTripSpeechPacks(trip, { userLanguage: 'ja', userInitiated: true });
  // Four languages are wanted, but the phone offers a pack for German alone.
  expect(install.mock.calls).toEqual([['de-DE']]);
  expect([...fetched]).toEqual(['whisper-small', 'sense-voice']);
});
