import { network } from '@/platform/network';

import { session } from '../session/session';

/** Also false when the phone can't tell. */
export const isOnline = async (): Promise<boolean> => {
  try {
    const { connected, reachable } = await network.state();
    return connected && reachable !== false;
  } catch {
    return false;
  }
};

/** Whose token requests are sent with. */
export const presentUser = (): number | null => session.store.getState().user?.id ?? null;
