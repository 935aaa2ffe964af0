import { network } from '@/platform/network/network';

import { isStateOnline } from '../client/isStateOnline';
import { session } from '../session/session';

/** Also false when the phone can't tell. */
export const isOnline = async (): Promise<boolean> => {
  try {
    return isStateOnline(await network.state());
  } catch {
    return false;
  }
};

/** Whose token requests are sent with. */
export const presentUser = (): number | null => session.store.getState().user?.id ?? null;
