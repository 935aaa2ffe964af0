import type {
  FlightTracking,
  PriceTracking,
  TrackingComparisonGroup,
} from '../../src/records/priceTracking';
import { routeOf } from './route';

const travelersOf = ({ adults, children_ages }: FlightTracking) => adults + children_ages.length;

const highest = <Item>(items: Item[], value: (item: Item) => number): Item | undefined =>
  [...items].sort((a, b) => value(b) - value(a))[0];

function groupOf(key: string, members: FlightTracking[]): TrackingComparisonGroup {
  const [{ origin, destination, currency, display_currency }] = members as [FlightTracking];
  const priced = members.filter((one) => one.current_price !== null);
  // Parties of different sizes are compared by what one traveller pays.
  const each = (one: FlightTracking) =>
    (one.current_price! * (one.conversion_rate ?? 1)) / travelersOf(one);
  const best = highest(priced, (one) => -each(one));
  const fallen = highest(priced, (one) => one.drop_pct ?? 0);
  return {
    key,
    currency,
    display_currency: display_currency ?? currency,
    label: `${origin} – ${destination}`,
    recommendation: best?.ai_recommendation ?? null,
    best_tracking_id: best?.id ?? null,
    biggest_drop_tracking_id: (fallen?.drop_pct ?? 0) > 0 ? fallen!.id : null,
    trackings: members,
  };
}

/** Flights of one route that can still be taken, where there are at least two to choose from. */
export function comparisonGroups(trackings: PriceTracking[]): TrackingComparisonGroup[] {
  const routes = new Map<string, FlightTracking[]>();
  for (const tracking of trackings) {
    if (tracking.kind !== 'flight' || tracking.outdated) continue;
    const key = routeOf(tracking);
    routes.set(key, [...(routes.get(key) ?? []), tracking]);
  }
  return [...routes].filter(([, members]) => members.length > 1).map((route) => groupOf(...route));
}
