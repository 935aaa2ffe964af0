/*
 * Scripts one lost answer and one good one, then switches the network from off to on and expects
 * the hook to go from null to the partners.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setNetwork } from '@/platform/network/network.node';

import { useAffiliateConfig } from './useAffiliateConfig';

test('partners that nobody could ask about are there as soon as the network is', async () => {
  const partners = { enabled: true };
  scriptBackend({ 'GET /api/affiliate_config': ['lost', [200, partners]] });
  jest.spyOn(console, 'warn').mockImplementation();
  setNetwork({ connected: false, reachable: false });
  const { result } = renderHook(useAffiliateConfig);
  // Null proves that the lost answer has been used up.
  await waitFor(() => expect(result.current).toBeNull());
  act(() => setNetwork({ connected: true, reachable: true }));
  await waitFor(() => expect(result.current).toEqual(partners));
});
