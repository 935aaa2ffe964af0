/*
 * Fits the hour of leaving for home into the plan, by air or by rail. Both functions do nothing
 * without that hour; flightHome returns a new flight, while takeTrainHome changes the given day.
 */
import type { Place, TripStop } from '../../../src/records/trip';
import { TRAVEL_BUFFER } from '../../../src/records/ways';
import { airportRecord } from '../guide/airports';
import { leavingAt, minutesBetween } from '../guide/distance';
import { clockOf } from '../guide/openHours';
import type { OwnFlight } from '../reading/ownPlan/ownPlan.types';
import type { Leg, Wish } from '../reading/wish.types';
import { boarding } from './journey';
import type { PlannedDay } from './plan.types';

/** The flight home of which a request tells only the hour. */
export function flightHome(
  { leavesAt, flies }: Wish,
  { place }: Leg,
  { date }: PlannedDay,
): OwnFlight[] | undefined {
  const iataCode = place.type === 'city' && place.city.airports[0]?.iata;
  // The loose comparison with null lets 0, which is midnight, pass as an hour.
  if (leavesAt == null || !flies || !iataCode || !date) return undefined;
  const at = `${date}T${clockOf(leavesAt)}`;
  const departure = { iataCode, at, airport: airportRecord(iataCode) };
  return [{ date, goesHome: true, number: null, status: { departure } }];
}

const spotOf = ({ latitude, longitude }: Place) => ({
  lat: Number(latitude),
  lng: Number(longitude),
});

/** Ends the last day at the station when the train home leaves there. */
export function takeTrainHome(day: PlannedDay, { leavesAt: to }: Wish): void {
  const station = day.location_for_sleep;
  if (to == null || !station?.is_train_station) return;
  const from = to - boarding;
  // Stops without coordinates are skipped, since no way can be measured from them. On a day with
  // none left, the way begins at the station itself.
  const last: TripStop = day.destinations.findLast(({ latitude }) => latitude != null) ?? station;
  const way = minutesBetween(spotOf(last), spotOf(station)) + TRAVEL_BUFFER;
  // The end of the last visit goes in too, or 0 where that stop has no visit.
  const leave = leavingAt(from, way, last.visit?.to ?? 0);
  day.destinations.push({ ...station, visit: { from, to, is_written: true, way, leave } });
}
