import { session } from '../session/session';

/** Whose token requests are sent with. */
export const presentUser = (): number | null => session.store.getState().user?.id ?? null;
