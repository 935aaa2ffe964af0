/**
 * Small texts by key. A read that fails throws; only a missing key answers null. A full phone
 * rejects with a message that holds "SQLITE_FULL" or "disk is full".
 */
export interface KeyValueStore {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
  getMany(keys: string[]): Promise<(string | null)[]>;
  removeMany(keys: string[]): Promise<void>;
}
