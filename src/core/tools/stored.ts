import { kv } from '@/platform/storage/kv';

import { leaving } from './leaving';
import type { FamilyKey, ValueKey } from './owners';

/**
 * Everything that is stored under a key is declared by the room that uses it, with a key of the table
 * in `owners.ts` and the check of its shape: so no reader meets a value of another one. A missing or
 * unreadable text answers null; a read that fails throws.
 */
interface Declaration<K, T> {
  key: K;
  /** Turns what was stored into the value, or answers null when it has another shape. */
  read: (stored: unknown) => T | null;
}

async function followed<T>(run: Promise<T>): Promise<T> {
  leaving.underWay.add(run);
  return run.finally(() => leaving.underWay.delete(run));
}

const find = async (key: string): Promise<string | null> =>
  leaving.hidden(key) ? null : followed(kv.get(key));

/** A change that is under way when its account leaves must not bring back what was removed. */
async function put(key: string, value: unknown): Promise<void> {
  if (leaving.closed(key)) return;
  const { unfinished } = leaving;
  if (unfinished?.keys(key)) await unfinished.finish();
  await followed(kv.set(key, JSON.stringify(value)));
}

function parse<T>(text: string | null, read: (stored: unknown) => T | null): T | null {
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

export function storedValue<T>({ key, read }: Declaration<ValueKey, T>): StoredValue<T> {
  return {
    get: async () => parse(await find(key), read),
    set: (value) => put(key, value),
    remove: () => kv.remove(key),
  };
}

/** Many values of one kind; `name` follows the family's key. */
export function storedFamily<T>({ key, read }: Declaration<FamilyKey, T>) {
  const names = async () =>
    (await kv.keys())
      .filter((k) => k.startsWith(key) && !leaving.hidden(k))
      .map((k) => k.slice(key.length));
  return {
    /** As it is stored, for what is too long to be read whole. */
    text: (name: string) => find(key + name),
    get: async (name: string) => parse(await find(key + name), read),
    set: (name: string, value: T) => put(key + name, value),
    remove: (name: string) => kv.remove(key + name),
    names,
    clear: async () => kv.removeMany((await names()).map((name) => key + name)),
  };
}

/** For tidying up over several families. Nothing can be stored this way. */
export const storedTexts = {
  keys: (): Promise<string[]> => kv.keys(),
  get: (keys: string[]): Promise<(string | null)[]> => kv.getMany(keys),
  remove: (keys: string[]): Promise<void> => kv.removeMany(keys),
};
