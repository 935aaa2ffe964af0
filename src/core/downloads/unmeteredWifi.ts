import { network } from '@/platform/network/network';

/** Whether large downloads cost the traveller nothing. */
export async function isOnUnmeteredWifi(): Promise<boolean> {
  const { connected, wifi, metered } = await network.state();
  return connected && wifi && !metered;
}
