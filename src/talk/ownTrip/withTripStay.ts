import { given } from '@/core/client/given';
import { withTimeout } from '@/core/client/networkErrors';
import { fetchTripTrackings } from '@/offers/trackings/trackingCalls';
import type { CommandMatch } from '@/records/voiceCommand';
import { nameMatcher } from '@/sentences/nameMatcher';
import { isSameCity } from '@/tracking/add/tripPresets';

import { argumentText } from '../commands/argumentText';
import type { CommandContext } from '../commands/command.types';
import { cachedDestinations } from '../offline/savedTrips';
import { fetchOwnTrip, findComingTrip } from './ownTrips';
import { townMentioned } from './stopsMentioned';
import { namesOfTown, townOfDay } from './townNames';

/** The search opens without the trip when that takes longer. */
const LONGEST_MS = 4000;

/** What holds all words of a name scores at least this. */
const WHOLE = 0.85;

/** What the town of a trip is called that has a sight: "near the Colosseum" is in Rome. */
async function townAround(sight: string, tripId: number, userId: number): Promise<string[]> {
  const trip = await fetchOwnTrip(tripId, userId);
  const fits = nameMatcher(sight);
  const visited = cachedDestinations([trip]).find(({ stop }) =>
    [stop.name, stop.en_name, ...(stop.other_names ?? [])].some((name) => fits(name) >= WHOLE),
  );
  const town = townMentioned(trip, sight) ?? (visited && townOfDay(visited.day));
  return town ? namesOfTown(town) : [];
}

/** When and with whom the traveller stays there. */
async function findStay(region: string, context: CommandContext) {
  const tripId = await findComingTrip(region, context);
  const trip = tripId ? (await fetchTripTrackings(tripId)).tripContext : null;
  if (!tripId || !trip) return null;
  const { stays = [], no_of_adults, no_of_kids, children_ages } = trip;
  const stayIn = (names: string[]) =>
    stays.find(({ city }) => names.some((name) => isSameCity(city, name)));
  const stay =
    stays.length > 1
      ? (stayIn([region]) ?? stayIn(await townAround(region, tripId, Number(context.userId))))
      : stays[0];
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
    const stay = await withTimeout(findStay(region, context), LONGEST_MS, 'Finding the trip');
    const told = { ...(!hasDates && stay?.dates), ...(!hasParty && stay?.party) };
    return { ...match, args: { ...args, ...told } };
  } catch (error) {
    console.warn('[Talk] Hotels are looked for without their trip:', error);
    return match;
  }
}
