import { useRoute } from 'expo-router';

/**
 * The parameters of the screen's own address. The router's reader decodes them a second time, which
 * changes names such as "100%25". One that comes twice counts once.
 */
export function useRouteParams<K extends string>(): Partial<Record<K, string>> {
  const texts = Object.entries(useRoute().params ?? {}).flatMap(([name, value]) => {
    const one: unknown = Array.isArray(value) ? value[0] : value;
    return one === undefined || one === null ? [] : [[name, String(one)]];
  });
  return Object.fromEntries(texts) as Partial<Record<K, string>>;
}
