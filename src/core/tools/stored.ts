import { kv } from '@/platform/storage/kv';

/**
 * Every stored key is declared here by the room that owns it: whose it is, and how its text is
 * checked. So sign-out and the deletion of a trip know what to remove, and no reader meets a value
 * of another shape. A missing or unreadable text answers null; a read that fails throws.
 */
export type Owner = 'phone' | 'account' | 'trip';

type Declaration<T> = {
  /** Of a family: what all its keys begin with. */
  key: string;
  owner: Owner;
  /** Turns what was stored into the value, or answers null when it has another shape. */
  read: (stored: unknown) => T | null;
};

const declared: { key: string; owner: Owner; family: boolean }[] = [];

function parse<T>(text: string | null, read: Declaration<T>['read']): T | null {
  if (text === null) return null;
  try {
    return read(JSON.parse(text));
  } catch {
    return null;
  }
}

export interface StoredValue<T> {
  get(): Promise<T | null>;
  set(value: T): Promise<void>;
  remove(): Promise<void>;
}

export function storedValue<T>({ key, owner, read }: Declaration<T>): StoredValue<T> {
  declared.push({ key, owner, family: false });
  return {
    get: async () => parse(await kv.get(key), read),
    set: (value) => kv.set(key, JSON.stringify(value)),
    remove: () => kv.remove(key),
  };
}

/** Many values of one kind; `name` follows the family's key. */
export function storedFamily<T>({ key, owner, read }: Declaration<T>) {
  declared.push({ key, owner, family: true });
  const names = async () =>
    (await kv.keys()).filter((k) => k.startsWith(key)).map((k) => k.slice(key.length));
  return {
    get: async (name: string) => parse(await kv.get(key + name), read),
    set: (name: string, value: T) => kv.set(key + name, JSON.stringify(value)),
    remove: (name: string) => kv.remove(key + name),
    names,
    clear: async () => kv.removeMany((await names()).map((name) => key + name)),
  };
}

/** Removes everything that belongs to the account that leaves, its trips included. */
export async function clearAccountValues(): Promise<void> {
  const leaving = declared.filter(({ owner }) => owner !== 'phone');
  const keys = await kv.keys();
  await kv.removeMany(
    keys.filter((k) => leaving.some((d) => (d.family ? k.startsWith(d.key) : k === d.key))),
  );
}
