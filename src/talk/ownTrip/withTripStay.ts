import { given } from '@/core/client/given';
import { withTimeout } from '@/core/client/networkErrors';
import { fetchTripTrackings } from '@/offers/trackings/trackingCalls';
import type { CommandMatch } from '@/records/voiceCommand';
import { isSameCity } from '@/tracking/add/tripPresets';
import { localToday } from '@/trips/facts/tripDates';

import { argumentText } from '../commands/argumentText';
import type { CommandContext } from '../commands/command.types';
import { findComingTrip } from './ownTrips';

/** The search opens without the trip when that takes longer. */
const LONGEST_MS = 4000;

/** How the searches call their first and last day. */
const DAYS: Partial<Record<string, string[]>> = {
  SearchHotels: ['check_in_date', 'check_out_date'],
  SearchActivities: ['start_date', 'end_date'],
  SearchRestaurants: [],
};

/** When and with whom the traveller stays there. Without a place, it is where they stay next. */
async function stayIn(region: string, context: CommandContext) {
  const tripId = Number(context.tripId) || (await findComingTrip(region, context));
  const trip = tripId ? (await fetchTripTrackings(tripId)).tripContext : null;
  if (!trip) return null;
  const { stays = [], no_of_adults, no_of_kids, children_ages } = trip;
  const today = localToday();
  const isMeant = ({ city, checkout }: (typeof stays)[number]) =>
    region ? stays.length === 1 || isSameCity(city, region) : checkout > today;
  const stay = stays.find(isMeant);
  return {
    isAhead: (trip.from_date ?? '') > today,
    region: region || stay?.city || trip.region,
    days: [stay?.checkin ?? trip.from_date, stay?.checkout ?? trip.to_date],
    party: given({ no_of_adults, no_of_kids, children_ages }),
  };
}

/**
 * Hotels where a trip leads are looked for on its nights there and for its travellers, unless others are named.
 * Who speaks from a trip to come and names no town means where it leads, whatever they look for.
 */
export async function withTripStay(
  match: CommandMatch,
  context: CommandContext,
): Promise<CommandMatch> {
  const { command, args = {} } = match;
  const region = argumentText(args.region);
  const isHere = !!(args.use_current_location || args.useCurrentLocation);
  const days = DAYS[command];
  if (!days || !context.userId || isHere || !(region || context.tripId)) return match;
  const isHotel = command === 'SearchHotels';
  const hasDays = days.some((day) => args[day]);
  const hasParty = !isHotel || !!(args.no_of_adults || args.no_of_kids);
  if (region && (!isHotel || (hasDays && hasParty))) return match;
  try {
    const stay = await withTimeout(stayIn(region, context), LONGEST_MS, 'Finding the trip');
    if (!stay || !(isHotel || stay.isAhead)) return match;
    const dates = Object.fromEntries(days.map((day, at) => [day, stay.days[at]]));
    const told = { region: stay.region, ...(!hasDays && dates) };
    return { ...match, args: { ...args, ...given(told), ...(!hasParty && stay.party) } };
  } catch (error) {
    console.warn('[Talk] Hotels are looked for without their trip:', error);
    return match;
  }
}
