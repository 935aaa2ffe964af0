import type { DayItinerary, PostPlanItem, TripStop } from '../../src/records/trip';
import type { PostPlan } from './postPlanRun';

type Step = PostPlan['steps'][number];

/** Where the traveller goes on each day: without stations, airports and beds. */
function visitedOn(days: DayItinerary[]): TripStop[][] {
  const beds = new Set(
    days.flatMap(({ stay, location_for_sleep: end }) => [
      stay?.place_key,
      typeof end === 'object' ? end?.stop_key : null,
    ]),
  );
  return days.map(({ destinations }) =>
    (destinations ?? []).filter(
      (stop) => !stop.transit_hub_type && !(stop.stop_key && beds.has(stop.stop_key)),
    ),
  );
}

const step = (key: string, items: PostPlanItem[]): Step =>
  items.length > 0 ? { key, items } : { key, items: [{ code: 'not_this_run' }], skipped: true };

const counted = (code: string, count: number) => (count > 0 ? [{ code, count }] : []);

function nightsOf(days: DayItinerary[]) {
  const hotels = days.flatMap(({ stay }) => (stay?.kind === 'hotel' ? [stay] : []));
  return [...new Map(hotels.map((stay) => [stay.place_key, stay])).values()];
}

/** What can be said of a new plan's days. `asWritten`: the traveller has planned them. */
export function planChecks(days: DayItinerary[], asWritten: boolean): Step[] {
  const stops = visitedOn(days);
  const all = stops.flat();
  const repeats = all.length - new Set(all.map(({ stop_key, name }) => stop_key ?? name)).size;
  const isOrdered = stops.some((each) => each.length > 1);
  const hotels = nightsOf(days);
  const unplaced = [
    ...counted('hotels_text', hotels.filter(({ located }) => !located).length),
    ...counted('stops_text', all.filter(({ latitude }) => latitude == null).length),
  ];
  const hasPins = hotels.length > 0 || all.length > 0;
  return [
    step(
      'whole_trip_check',
      all.length === 0
        ? []
        : [{ code: asWritten || repeats > 0 ? 'left_as_written' : 'checks_fit' }],
    ),
    step('route', isOrdered ? [{ code: asWritten ? 'order_kept' : 'order_good' }] : []),
    step('pins_hotels', unplaced.length > 0 ? unplaced : hasPins ? [{ code: 'pins_ok' }] : []),
    // Nobody here tracks prices.
    step('tracking', []),
  ];
}
