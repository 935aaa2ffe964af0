import { given } from '@/core/client/given';
import { withTimeout } from '@/core/client/networkErrors';
import { fetchTripTrackings } from '@/offers/trackings/trackingCalls';
import type { CommandArgs, CommandMatch } from '@/records/voiceCommand';
import { isSameCity } from '@/tracking/add/tripPresets';

import { argumentText } from '../commands/argumentText';
import type { CommandContext } from '../commands/command.types';
import { findComingTrip } from './ownTrips';

/** The search opens without the trip when that takes longer. */
const LONGEST_MS = 4000;

/** When and with whom the traveller stays there. */
async function stayIn(region: string, context: CommandContext): Promise<CommandArgs> {
  const tripId = Number(context.tripId) || (await findComingTrip(region, context));
  const trip = tripId ? (await fetchTripTrackings(tripId)).tripContext : null;
  if (!trip) return {};
  const { stays = [] } = trip;
  const stay = stays.length > 1 ? stays.find(({ city }) => isSameCity(city, region)) : stays[0];
  return given({
    region: region || trip.region,
    check_in_date: stay?.checkin ?? trip.from_date,
    check_out_date: stay?.checkout ?? trip.to_date,
    no_of_adults: trip.no_of_adults,
    no_of_kids: trip.no_of_kids,
    children_ages: trip.children_ages,
  });
}

/** Hotels where a trip leads are looked for on its nights there and for its travellers, unless others are named. */
export async function withTripStay(
  match: CommandMatch,
  context: CommandContext,
): Promise<CommandMatch> {
  const { command, args = {} } = match;
  const region = argumentText(args.region);
  const isHere = !!(args.use_current_location || args.useCurrentLocation);
  const hasDates = !!(args.check_in_date || args.check_out_date);
  const hasParty = !!(args.no_of_adults || args.no_of_kids);
  if (command !== 'SearchHotels' || !context.userId || isHere) return match;
  if (!(region || context.tripId) || (hasDates && hasParty)) return match;
  try {
    const known = await withTimeout(stayIn(region, context), LONGEST_MS, 'Finding the trip');
    const { check_in_date, check_out_date, region: place, ...people } = known;
    const dates = hasDates ? {} : { check_in_date, check_out_date };
    const party = hasParty ? {} : people;
    return { ...match, args: { ...args, ...given({ region: place }), ...dates, ...party } };
  } catch (error) {
    console.warn('[Talk] Hotels are looked for without their trip:', error);
    return match;
  }
}
