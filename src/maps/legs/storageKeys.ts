type Id = number | string;

/** What the stored keys of routes begin with, and the keys of one day ("overview": the trip). */
export const ROUTE_KEYS = {
  cachedSegments: 'cached_segments:',
  normalizedDirections: 'normalized_directions:',
  offlineDirections: 'offline_directions:',
  navRoute: 'nav_route:',
} as const;

export const STORAGE_KEYS = {
  CACHED_SEGMENTS: (trip: Id, day: Id) => `${ROUTE_KEYS.cachedSegments}${trip}:${day}`,
  /** With an empty hash: what all routes of the day begin with. */
  NORMALIZED_DIRECTIONS: (trip: Id, day: Id, routeHash: string) =>
    `${ROUTE_KEYS.normalizedDirections}${trip}:${day}:${routeHash}`,
  OFFLINE_DIRECTIONS: (trip: Id, day: Id) => `${ROUTE_KEYS.offlineDirections}${trip}:${day}`,
  NAV_ROUTE: (destination: string) => `${ROUTE_KEYS.navRoute}${destination}`,
};
