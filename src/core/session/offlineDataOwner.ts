import type { User } from '@/records/user';

import type { Owner } from '../tools/owners';
import { removeBelongings } from '../tools/removeBelongings';
import { series } from '../tools/series';
import { storedValue } from '../tools/stored';

interface OfflineDataOwner {
  id: number;
  anonymous: boolean;
  /** Uses the phone while the account keeps its trips there. All else on it is the guest's. */
  guest?: number;
  /** Who is signing out: until that is done, the next start of the app goes on with it. */
  leaving?: number;
}

/** Whose things are on the phone, also while nobody is signed in. */
export const offlineDataOwner = storedValue<OfflineDataOwner>({
  key: 'offline_data_owner',
  read: (value) => {
    const { id, anonymous, guest, leaving } = (value ?? {}) as Partial<OfflineDataOwner>;
    return typeof id === 'number' ? { id, anonymous: !!anonymous, guest, leaving } : null;
  },
});

/** A guest uses the phone of an account, whose trips wait on it. */
export const isPhoneBorrowed = async (): Promise<boolean> =>
  (await offlineDataOwner.get())?.guest !== undefined;

/** What can leave the phone: the saved trips of an account, and all else that belongs to it. */
export type Leaving = 'account' | 'trips';
const OWNERS: Record<Leaving, Owner[]> = { account: ['account'], trips: ['trip', 'trips'] };

/** Lets the rooms end what has no place in the table, such as what is armed to ring. */
type Clear = (leaving: readonly Leaving[]) => Promise<void>;

const remove = (leaving: readonly Leaving[], clear: Clear): Promise<void> =>
  removeBelongings(
    leaving.flatMap((one) => OWNERS[one]),
    () => clear(leaving),
  );

/** Whose the phone's things are once this user is there, and what of them is none of theirs. */
function claimBy(
  { id, anonymous }: Pick<User, 'id' | 'anonymous'>,
  before: OfflineDataOwner | null,
): { owner: OfflineDataOwner; leaving: Leaving[] } {
  const owner = { id, anonymous: !!anonymous };
  // Some of it could not be removed then.
  if (before?.leaving !== undefined) return { owner, leaving: ['account', 'trips'] };
  // Whatever a guest has begun goes on in the account.
  if (!before || before.anonymous || before.id === id) return { owner, leaving: [] };
  const ofAccount: Leaving[] = before.guest === undefined ? ['account'] : [];
  return anonymous
    ? { owner: { ...before, guest: id }, leaving: ofAccount }
    : { owner, leaving: [...ofAccount, 'trips'] };
}

const inTurn = series();

/**
 * Makes what is on the phone this user's. What another account has left goes first; if that fails, the
 * next claim tries again.
 */
export const claimOfflineData = (
  user: Pick<User, 'id' | 'anonymous'>,
  clear: Clear,
): Promise<void> =>
  inTurn(async () => {
    const before = await offlineDataOwner.get();
    const { owner, leaving } = claimBy(user, before);
    // Whoever signs in again is no longer leaving, whether or not the rest can be removed.
    if (before?.leaving === user.id) await offlineDataOwner.set({ ...before, leaving: undefined });
    if (leaving.length) await remove(leaving, clear);
    if (JSON.stringify(owner) !== JSON.stringify(before)) await offlineDataOwner.set(owner);
  });

/** Before anything of a sign-out is done that can't be taken back. */
export const noteLeaving = ({ id, anonymous }: User): Promise<void> =>
  inTurn(async () => {
    const before = (await offlineDataOwner.get()) ?? { id, anonymous: !!anonymous };
    await offlineDataOwner.set({ ...before, leaving: id });
  });

/** The last step of a sign-out. */
export const releaseOfflineData = (clear: Clear): Promise<void> =>
  inTurn(async () => {
    await remove(['account', 'trips'], clear);
    await offlineDataOwner.remove();
  });
