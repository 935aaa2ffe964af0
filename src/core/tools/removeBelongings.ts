import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { folder } from './folder';
import { leaving, settle } from './leaving';
import { FAMILIES, type FamilyKey, FOLDERS, type FolderName, type Owner, VALUES } from './owners';
import { series } from './series';

const familyOf = (key: string) =>
  (Object.keys(FAMILIES) as FamilyKey[]).find((family) => key.startsWith(family));

function ownerOf(key: string): Owner | undefined {
  if (Object.hasOwn(VALUES, key)) return VALUES[key as keyof typeof VALUES];
  const family = familyOf(key);
  return family && FAMILIES[family];
}

const isOwned = (key: string) => !['phone', 'marked'].includes(ownerOf(key) ?? 'phone');

async function removeKeys(isGoing: (key: string) => boolean): Promise<void> {
  await kv.removeMany((await kv.keys()).filter(isGoing));
}

/** Changes of whose things are on the phone run one after another. */
export const inTurn = series();

export interface Farewell {
  /** Comes first, for what the table doesn't reach. */
  clear: () => Promise<void>;
  /** Comes last: notes whose all is that is stored from then on. */
  note: () => Promise<void>;
  /** Who comes is who left: what can't be removed is theirs again. */
  isBack?: boolean;
}

/**
 * Removes everything that these owners have on the phone. Until `settle` is called, nothing of theirs
 * is stored or found. What fails is done before the next one stores anything there. Call it in turn.
 */
export async function removeBelongings(
  owners: readonly Owner[],
  { clear, note, isBack }: Farewell,
): Promise<void> {
  const isGoing = (key: string) => owners.includes(ownerOf(key) ?? 'phone');
  leaving.closed = isGoing;
  // Rooms look through the trips once more to clear away what belongs to them.
  leaving.hidden = (key) => isGoing(key) && ownerOf(key) === 'account';
  leaving.isAccountLeaving = owners.includes('account');
  if (leaving.isAccountLeaving) leaving.departures++;

  async function finish(steps: PromiseSettledResult<unknown>[] = []): Promise<void> {
    await removeKeys(isGoing).catch((error) => {
      if (!isBack) throw error;
    });
    const failed = steps.find((step) => step.status === 'rejected');
    if (failed) throw failed.reason;
    await note();
    leaving.unfinished = null;
    // The next user didn't wait for so long.
    if (leaving.closed !== isGoing) settle();
  }
  async function removeAll(): Promise<void> {
    const cleared = await Promise.allSettled([clear()]);
    leaving.hidden = isGoing;
    await Promise.allSettled(leaving.underWay);
    const folders = (Object.keys(FOLDERS) as FolderName[]).filter((name) =>
      owners.includes(FOLDERS[name]),
    );
    const emptied = await Promise.allSettled(folders.map((name) => files.remove(folder(name))));
    // Without them, a full phone has room again for what follows.
    await finish([...cleared, ...emptied]);
  }
  const removed = removeAll();
  const unfinished = { keys: owners.length ? isGoing : isOwned, finish: () => removed };
  leaving.unfinished = unfinished;
  try {
    await removed;
  } finally {
    unfinished.finish = () =>
      inTurn(async () => {
        if (leaving.unfinished === unfinished) await finish();
      });
  }
}

/** Removes what is kept for one trip alone. The traveller's own trips are also known by their bare id. */
export function removeBelongingsOfTrip(trip: TripRef): Promise<void> {
  const names = [tripKey(trip), ...(trip.type === 'user_trip' ? [String(trip.id)] : [])];
  return removeKeys((key) => {
    const family = familyOf(key);
    if (!family || FAMILIES[family] !== 'trip') return false;
    const name = key.slice(family.length);
    return names.some((own) => `${name}:`.startsWith(`${own}:`));
  });
}
