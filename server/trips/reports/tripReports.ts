import type { Trip } from '../../../src/records/trip';
import type { CostEstimate, SafetyAlert } from '../../../src/records/tripReports';
import type { Call } from '../../core/backend';
import { wordsFor } from '../../core/caller';
import { stateOf } from '../../core/stateOf';
import { placeById } from '../../planner/guide/places';
import { regionFor } from '../regionFor';
import { deskOf } from '../tripDesk';
import type { StoredTrip } from '../trips';
import { knownCountries, safetyReport } from './safetyReport';
import { tripCost } from '../../planner/days/tripCost';

/** When a new safety report was asked for, by trip. The first one comes with the plan. */
export const safetyAsked = stateOf(() => new Map<number, number>());

function costEstimate(call: Call, trip: Trip): CostEstimate | null {
  const days = trip.day_itineraries ?? [];
  const stops = days.flatMap(({ destinations }) => destinations ?? []);
  const isKnown = stops.some(({ id }) => 'price' in (placeById(Number(id))?.place ?? {}));
  // Nobody knows what a night costs in a town without hotels.
  const isPartly =
    trip.places_without_guide?.length || days.some(({ stay }) => stay?.kind === 'area');
  if (!isKnown || isPartly) return null;
  // The checks after the planning may still change the days.
  if (trip.post_plan?.state === 'running') return { status: 'pending' };
  const [adults, children] = [trip.no_of_adults ?? 1, trip.no_of_kids ?? 0];
  const currency = call.get('account')?.user.preferred_currency ?? 'USD';
  return {
    status: 'completed',
    ...tripCost(days, currency, adults + children),
    travelers: { adults, children },
    reason: wordsFor(call).say('cost_reason', {}),
  };
}

export function safetyOf(call: Call, { id, record }: StoredTrip): SafetyAlert {
  const backend = call.get('backend');
  const countries = knownCountries(record.country_codes);
  if (!countries.length) return { status: 'not_available' };
  const asked = safetyAsked(backend).get(id);
  if (asked && backend.now() < asked + backend.planningTime) return { status: 'pending' };
  const made = asked ? new Date(asked + backend.planningTime).toISOString() : record.created_at;
  return { status: 'completed', generated_at: made, ...safetyReport(countries, wordsFor(call)) };
}

/** The trip as its reader sees it: with what it costs in their money. */
export function tripFor(call: Call, trip: StoredTrip): Trip {
  const words = wordsFor(call);
  const known = deskOf(call.get('backend')).answer(trip, words, call.get('account')?.id ?? null);
  const answer = { ...known, region: regionFor(known, words) };
  if (answer.state !== 'planned') return answer;
  return {
    ...answer,
    cost_estimate: costEstimate(call, answer),
    peace_of_mind_enabled:
      trip.kind === 'user_trip' && knownCountries(answer.country_codes).length > 0,
  };
}
