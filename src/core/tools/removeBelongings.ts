import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { folder } from './folder';
import { leaving, settle } from './leaving';
import { FAMILIES, type FamilyKey, FOLDERS, type FolderName, type Owner, VALUES } from './owners';
import { settleAll } from './settleAll';

const familyOf = (key: string) =>
  (Object.keys(FAMILIES) as FamilyKey[]).find((family) => key.startsWith(family));

function ownerOf(key: string): Owner | undefined {
  if (Object.hasOwn(VALUES, key)) return VALUES[key as keyof typeof VALUES];
  const family = familyOf(key);
  return family && FAMILIES[family];
}

async function removeKeys(isGoing: (key: string) => boolean): Promise<void> {
  await kv.removeMany((await kv.keys()).filter(isGoing));
}

/**
 * Removes everything that these owners have on the phone. `clear` comes first, for what the table
 * doesn't reach. Until `settle` is called, nothing of theirs is stored or found.
 */
export async function removeBelongings(
  owners: readonly Owner[],
  clear: () => Promise<void>,
): Promise<void> {
  const isGoing = (key: string) => owners.includes(ownerOf(key) ?? 'phone');
  leaving.closed = isGoing;
  // Rooms look through the trips once more to clear away what belongs to them.
  leaving.hidden = (key) => isGoing(key) && ownerOf(key) === 'account';
  leaving.isRemoved = false;
  leaving.isAccountLeaving = owners.includes('account');
  if (leaving.isAccountLeaving) leaving.departures++;
  const [cleared] = await Promise.allSettled([clear()]);
  leaving.hidden = isGoing;
  await Promise.allSettled(leaving.underWay);
  const folders = (Object.keys(FOLDERS) as FolderName[]).filter((name) =>
    owners.includes(FOLDERS[name]),
  );
  await settleAll([removeKeys(isGoing), ...folders.map((name) => files.remove(folder(name)))]);
  leaving.isRemoved = true;
  // The next user didn't wait for so long.
  if (leaving.closed !== isGoing) settle();
  if (cleared.status === 'rejected') throw cleared.reason;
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
