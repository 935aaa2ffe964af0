import { clock } from '@/platform/clock/clock';
import { countryOfZone } from '@/sentences/emergencies/countries';

import type { Position } from '../facts/position';
import { countriesOf } from '../facts/tripCountries';
import { todaysPlan, type TripToTime } from './dayPlan';
import { daySchedule } from './daySchedule';
import { zoneNear } from './placeZones';

/** By whose clocks one goes at the stop where the day's schedule has the traveller now. */
function scheduledZone(trip: TripToTime): string | undefined {
  const plan = todaysPlan(trip, clock.today());
  if (!plan) return undefined;
  const reached = daySchedule(plan).findLast(({ arrival }) => arrival.at <= clock.now());
  return (reached?.stop ?? plan.stops[0]).timezone;
}

/**
 * The country ("ES") where somebody on a trip is now, by its places alone: the nearest one to where
 * they are, or else today's stop.
 */
export function countryNow(trip: TripToTime, at?: Position | null): string | undefined {
  const zone = (at && zoneNear(at, trip)) ?? scheduledZone(trip);
  const country = countryOfZone(zone ?? null);
  const known = countriesOf(trip.trip);
  return country && (!known.length || known.includes(country)) ? country : undefined;
}
