import { given } from '@/core/client/given';
import { withTimeout } from '@/core/client/networkErrors';
import { fetchTripTrackings } from '@/offers/trackings/trackingCalls';
import type { CommandMatch } from '@/records/voiceCommand';
import { isSameCity } from '@/tracking/add/tripPresets';

import { argumentText } from '../commands/argumentText';
import type { CommandContext } from '../commands/command.types';
import { findComingTrip } from './ownTrips';

/** The search opens without the trip when that takes longer. */
const LONGEST_MS = 4000;

/** When and with whom the traveller stays there. */
async function stayIn(region: string, context: CommandContext) {
  const tripId = await findComingTrip(region, context);
  const trip = tripId ? (await fetchTripTrackings(tripId)).tripContext : null;
  if (!trip) return null;
  const { stays = [], no_of_adults, no_of_kids, children_ages } = trip;
  const stay = stays.length > 1 ? stays.find(({ city }) => isSameCity(city, region)) : stays[0];
  return {
    dates: given({
      check_in_date: stay?.checkin ?? trip.from_date,
      check_out_date: stay?.checkout ?? trip.to_date,
    }),
    party: given({ no_of_adults, no_of_kids, children_ages }),
  };
}

/** Hotels where a trip leads are looked for on its nights there and for its travellers, unless others are named. */
export async function withTripStay(
  match: CommandMatch,
  context: CommandContext,
): Promise<CommandMatch> {
  const { command, args = {} } = match;
  const region = argumentText(args.region);
  const hasDates = !!(args.check_in_date || args.check_out_date);
  const hasParty = !!(args.no_of_adults || args.no_of_kids);
  if (command !== 'SearchHotels' || !context.userId || !region || (hasDates && hasParty))
    return match;
  try {
    const stay = await withTimeout(stayIn(region, context), LONGEST_MS, 'Finding the trip');
    const told = { ...(!hasDates && stay?.dates), ...(!hasParty && stay?.party) };
    return { ...match, args: { ...args, ...told } };
  } catch (error) {
    console.warn('[Talk] Hotels are looked for without their trip:', error);
    return match;
  }
}
