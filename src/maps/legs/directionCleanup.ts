import { clock } from '@/platform/clock/clock';
import { storedTexts } from '@/core/tools/stored';

import { ROUTE_KEYS } from './storageKeys';

export const NAV_ROUTE_MAX_AGE_MS = 7 * 86_400_000;

/** Read from the text: a route is too large to be parsed for its time alone. */
export function readCachedAt(text: string | null): number {
  const last = text?.lastIndexOf('"cachedAt":') ?? -1;
  return (last >= 0 && parseInt(text!.slice(last + 11), 10)) || 0;
}

/**
 * A newer route of a day takes the place of an older one of its group. Routes that carry the time
 * of the trip's last change and those that do not serve different readers.
 */
export function normalizedDirectionsGroup(key: string): string | null {
  const [, day, route] = /^(normalized_directions:[^:]*:[^:]*:)(.*)$/.exec(key) ?? [];
  return day ? `${day}${route.includes('_') ? 'updated' : 'hash'}` : null;
}

export async function findSupersededNormalizedDirectionKeys(keys: string[]): Promise<string[]> {
  const groups = new Map<string, string[]>();
  for (const key of keys) {
    const group = normalizedDirectionsGroup(key);
    if (group) groups.set(group, [...(groups.get(group) ?? []), key]);
  }
  const crowded = [...groups.values()].filter((group) => group.length > 1);
  const superseded = await Promise.all(
    crowded.map(async (group) => {
      const texts = await storedTexts.get(group);
      const written = group.map((key, i) => ({ key, at: readCachedAt(texts[i]) }));
      written.sort((a, b) => b.at - a.at || (a.key < b.key ? 1 : -1));
      return written.slice(1).map(({ key }) => key);
    }),
  );
  return superseded.flat();
}

/** The saved copy of a trip holds the same lines. */
export function findRedundantCachedSegmentKeys(keys: string[]): string[] {
  const { cachedSegments, offlineDirections } = ROUTE_KEYS;
  const all = new Set(keys);
  return keys.filter(
    (key) =>
      key.startsWith(cachedSegments) &&
      all.has(offlineDirections + key.slice(cachedSegments.length)),
  );
}

export async function findExpiredNavRouteKeys(
  keys: string[],
  now = clock.now(),
): Promise<string[]> {
  const routes = keys.filter((key) => key.startsWith(ROUTE_KEYS.navRoute));
  const texts = await storedTexts.get(routes);
  return routes.filter((_, i) => now - readCachedAt(texts[i]) > NAV_ROUTE_MAX_AGE_MS);
}
