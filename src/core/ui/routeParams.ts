import { useRoute } from 'expo-router';

import { clock } from '@/core/tools/clock';

type RouteParams<K extends string> = Partial<Record<K, string>>;

/**
 * The parameters of the screen's own address. The router's reader decodes them a second time, which
 * changes names such as "100%25". One that comes twice counts once.
 */
export function useRouteParams<K extends string>(): RouteParams<K> {
  return readRouteParams(useRoute().params);
}

export function readRouteParams<K extends string>(params: object | undefined): RouteParams<K> {
  const texts = Object.entries(params ?? {}).flatMap(([name, value]) => {
    const one: unknown = Array.isArray(value) ? value[0] : value;
    return one === undefined || one === null ? [] : [[name, String(one)]];
  });
  return Object.fromEntries(texts) as RouteParams<K>;
}

const KEPT = 20;
const carried = new Map<string, unknown>();
let count = 0;

/**
 * Long lists travel to the next screen in memory, and the address holds only this key. After a new
 * start nothing is found under it: the screen then loads for itself or goes back.
 */
export function carry(value: unknown): string {
  const key = `${clock.now().toString(36)}-${++count}`;
  carried.set(key, value);
  if (carried.size > KEPT) carried.delete(carried.keys().next().value!);
  return key;
}

export const carriedValue = <T>(key: string | undefined): T | undefined =>
  key === undefined ? undefined : (carried.get(key) as T | undefined);
