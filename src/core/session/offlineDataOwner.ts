import type { User } from '@/records/user';

import type { Owner } from '../tools/owners';
import { storedLeaver } from '../client/credentials';
import { leaving as departure } from '../tools/leaving';
import { type Farewell, inTurn, removeBelongings } from '../tools/removeBelongings';
import { storedValue } from '../tools/stored';

interface OfflineDataOwner {
  id: number;
  anonymous: boolean;
  /** Uses the phone while the account keeps its trips there. All else on it is the guest's. */
  guest?: number;
}

/** Whose things are on the phone, also while nobody is signed in. */
export const offlineDataOwner = storedValue<OfflineDataOwner>({
  key: 'offline_data_owner',
  read: (value) => {
    const { id, anonymous, guest } = (value ?? {}) as Partial<OfflineDataOwner>;
    return typeof id === 'number' ? { id, anonymous: !!anonymous, guest } : null;
  },
});

/** A guest uses the phone of an account, whose trips wait on it. */
export const isPhoneBorrowed = async (): Promise<boolean> =>
  (await offlineDataOwner.get())?.guest !== undefined;

/** The last guest on the phone, as long as no account has come since. */
export async function phoneGuest(): Promise<number | undefined> {
  const owner = await offlineDataOwner.get();
  return owner?.anonymous ? owner.id : owner?.guest;
}

/** What can leave the phone: the saved trips of an account, and all else that belongs to it. */
export type Leaving = 'account' | 'trips';
const OWNERS: Record<Leaving, Owner[]> = { account: ['account'], trips: ['trip', 'trips'] };

/** Lets the rooms end what has no place in the table, such as what is armed to ring. */
type Clear = (leaving: readonly Leaving[]) => Promise<void>;

/** Somebody has signed out, and not all that is theirs could be removed. */
let isOwed = false;

/** Whose the phone's things are once this user is there, and what of them is none of theirs. */
async function claimBy(
  { id, anonymous }: Pick<User, 'id' | 'anonymous'>,
  before: OfflineDataOwner | null,
): Promise<{ owner: OfflineDataOwner; leaving: Leaving[] }> {
  const owner = { id, anonymous: !!anonymous };
  if (isOwed || (await storedLeaver.get())) return { owner, leaving: ['account', 'trips'] };
  // Whatever a guest has begun goes on in the account.
  if (!before || before.anonymous || before.id === id) return { owner, leaving: [] };
  const ofAccount: Leaving[] = before.guest === undefined ? ['account'] : [];
  return anonymous
    ? { owner: { ...before, guest: id }, leaving: ofAccount }
    : { owner, leaving: [...ofAccount, 'trips'] };
}

const remove = (
  leaving: readonly Leaving[],
  clear: Clear,
  last: Pick<Farewell, 'note' | 'isBack'>,
): Promise<void> =>
  removeBelongings(
    leaving.flatMap((one) => OWNERS[one]),
    { clear: () => clear(leaving), ...last },
  );

/**
 * Makes what is on the phone this user's. What another account has left goes first; if that fails, it
 * is tried again before anything of this user's is stored.
 */
export const claimOfflineData = (
  user: Pick<User, 'id' | 'anonymous'>,
  clear: Clear,
): Promise<void> =>
  inTurn(async () => {
    const before = await offlineDataOwner.get();
    const { owner, leaving } = await claimBy(user, before);
    const isTheirs = JSON.stringify(owner) === JSON.stringify(before);
    if (isTheirs && !leaving.length && !departure.unfinished) return;
    await remove(leaving, clear, {
      async note() {
        await offlineDataOwner.set(owner);
        await storedLeaver.remove();
        isOwed = false;
      },
      isBack: before?.id === user.id,
    });
  });

/** The last step of a sign-out. */
export const releaseOfflineData = (clear: Clear): Promise<void> =>
  inTurn(() => {
    isOwed = true;
    return remove(['account', 'trips'], clear, {
      async note() {
        await offlineDataOwner.remove();
        await storedLeaver.remove();
        isOwed = false;
      },
    });
  });
