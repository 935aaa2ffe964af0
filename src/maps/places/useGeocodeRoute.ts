import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import type { RoutePoint } from '@/records/trip';
import { kilometresBetween, type Position, positionOf } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';

import { isFarFromStops } from '../legs/nearness';
import { buildSmartQuery } from './buildSmartQuery';
import { lookupStop } from './lookupPlace';

const GEOCODE_MIN_KM_FROM_ROUTE = 50;
const GEOCODE_ROUTE_SPAN_FACTOR = 1.5;

/** By what the backend is asked for them. */
type Found = Record<string, Position>;

/** The route with what was found for it. A namesake far from all other stops is somewhere else. */
export function withFoundStops(route: RoutePoint[], found: Found): RoutePoint[] {
  const located = route.flatMap((stop) => positionOf(stop) ?? []);
  const span = Math.max(
    0,
    ...located.map((a) => Math.max(...located.map((b) => kilometresBetween(a, b)))),
  );
  const limit = Math.max(GEOCODE_MIN_KM_FROM_ROUTE, GEOCODE_ROUTE_SPAN_FACTOR * span);
  return route.map((stop) => {
    const place = needsLookup(stop) && found[buildSmartQuery(stop)];
    return place && !isFarFromStops(place, located, limit) ? { ...stop, ...place } : stop;
  });
}

/** A traveller's own place is a point, and its name means nothing to others. */
const needsLookup = (stop: RoutePoint): boolean => !positionOf(stop) && !isOwnPlace(stop);

interface Options {
  lookUpMissing?: boolean;
  /** With a new one, stops for which no answer came are asked for again. */
  version?: string;
}

/**
 * A route whose stops are looked up by name where they lack a position. Those that nobody finds stay
 * as they are, so that all keep their numbers.
 */
export function useGeocodeRoute(
  route: RoutePoint[],
  { lookUpMissing = false, version = '' }: Options = {},
) {
  const [found, setFound] = useState<Found>({});
  const [asked, setAsked] = useState('');

  const missing = new Map(
    (lookUpMissing ? route : [])
      .filter(needsLookup)
      .map((stop) => [buildSmartQuery(stop), stop] as const)
      .filter(([query]) => query && !found[query]),
  );
  const queries = [...missing.keys()].join('\n');
  const lookUp = useEffectEvent(() =>
    Promise.all(
      [...missing].map(async ([query, stop]) => [query, await lookupStop(stop)] as const),
    ),
  );
  useEffect(() => {
    if (!queries) return;
    return whileCurrent((isCurrent) => {
      void lookUp().then((answers) => {
        if (!isCurrent()) return;
        setAsked(queries);
        const places = answers.flatMap(([query, place]) =>
          place ? [[query, place] as const] : [],
        );
        if (places.length) setFound((all) => ({ ...all, ...Object.fromEntries(places) }));
      });
    });
  }, [queries, version]);

  return {
    geocodedRoute: lookUpMissing ? withFoundStops(route, found) : route,
    isGeocoding: !!queries && queries !== asked,
  };
}
