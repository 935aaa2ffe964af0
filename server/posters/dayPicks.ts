import type { TripStop } from '../../src/records/trip';
import type { TripSummaryDayPick } from '../../src/records/tripSummary';
import type { ToldDay } from '../trips/day/tellDay';

const isOf = ({ en_types, types }: TripStop, ...kinds: string[]): boolean =>
  [en_types, types].flat().some((type) => !!type && kinds.includes(type));

const isWayPoint = (stop: TripStop): boolean =>
  !!stop.transit_hub_type || isOf(stop, 'lodging', 'hotel');

/** What travellers go to see. Where they sleep and change trains is left out. */
export const stopsOfDay = ({ record }: ToldDay): TripStop[] =>
  (record.destinations ?? []).filter((stop) => stop.name && !isWayPoint(stop));

export const sightsOfDay = (day: ToldDay): TripStop[] => {
  const stops = stopsOfDay(day);
  const sights = stops.filter((stop) => !isOf(stop, 'restaurant', 'cafe', 'bar'));
  return sights.length ? sights : stops;
};

export const hotelOfDay = ({ record }: ToldDay): string | null =>
  record.destinations?.find((stop) => isOf(stop, 'lodging', 'hotel'))?.name ?? null;

export const pickOf = (day: ToldDay, stop: TripStop): TripSummaryDayPick => ({
  day_index: day.record.day_index,
  day_name: day.record.name,
  attraction_name: stop.name,
  photo_url: stop.photos_with_attribution?.[0]?.url,
  creator_recommended: !!stop.creator_recommended,
  cleared: false,
  user_day_itinerary_id: day.id,
  trip_day_destination_id: stop.trip_day_destination_id,
});

/** The sight that stands for a day on the map of the trip. */
const mainSight = (day: ToldDay): TripStop | undefined => {
  const sights = sightsOfDay(day);
  const { stop_key: key } = day.routePoint;
  return sights.find((stop) => !!key && stop.stop_key === key) ?? sights[0];
};

/** The one stop that stands for a day: what the traveller recommends, or else its main sight. */
export function pickOfDay(day: ToldDay): TripSummaryDayPick[] {
  const stops = stopsOfDay(day);
  const recommended = stops.find((stop) => stop.creator_recommended);
  const first = recommended ?? mainSight(day);
  if (!first) return [];
  // Once they have recommended something and taken it back, they want none.
  const cleared = !recommended && stops.some((stop) => stop.creator_recommended === false);
  return [{ ...pickOf(day, first), cleared }];
}
