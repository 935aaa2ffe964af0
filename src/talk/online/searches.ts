/*
 * Turns the arguments of four search commands into screens. Hotels, activities and flights are not
 * searched here: the Search tab opens with the criteria and submits them itself. Restaurants are
 * searched for first, and their list opens only when it has entries. All four may use the phone's
 * position, but only the restaurants tell a refused permission from a position that couldn't be
 * found.
 */
import { given } from '@/core/client/given';
import { getCurrentPositionSafe } from '@/core/location/position';
import { reverseGeocodeSafe } from '@/core/location/reverseGeocode';
import { location } from '@/platform/location/location';
import type { CommandArgs } from '@/records/voiceCommand';
import { restaurantResultsRoute } from '@/search/criteria/restaurantResultsRoute';
import { searchRestaurants } from '@/search/criteria/searchRestaurants';
import { mapPositionOf } from '@/trips/facts/position';

import type { CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { failed, refused } from '../commands/results';

const SEARCH = '/(tabs)/search';
/** What the Search tab is opened with. */
const TABS = { SearchHotels: 'hotels', SearchActivities: 'activities', SearchFlights: 'flights' };

interface Point {
  latitude: number;
  longitude: number;
}

/** Both spellings are in use. */
const wantsHere = (args: CommandArgs): boolean =>
  !!(args.use_current_location || args.useCurrentLocation);

/** Where the phone is. "refused" when the traveller doesn't want to tell. */
async function positionHere(): Promise<Point | 'refused' | null> {
  // The `await` before the position matters: without it a rejected promise would leave this
  // function past the `catch`. Any failure, also one while asking for permission, becomes null.
  try {
    if (!(await location.askPermission())) return 'refused';
    return await getCurrentPositionSafe({ networkFallback: true });
  } catch {
    return null;
  }
}

/** These searches go on without a position. */
async function pointHere(isWanted: boolean): Promise<Point | null> {
  // Permission is asked for only when the position is wanted, so a search that names its place
  // doesn't bring up the question.
  const at = isWanted ? await positionHere() : null;
  return at === 'refused' ? null : at;
}

/**
 * Null without a position. Spreading null adds no fields, so callers needn't check.
 */
const near = (at: Point | null) =>
  at && { latitude: at.latitude, longitude: at.longitude, useCurrentLocation: true };

const people = (args: CommandArgs) => ({
  noOfAdults: args.no_of_adults,
  noOfKids: args.no_of_kids,
  childrenAges: args.children_ages,
});

async function openSearch(
  command: keyof typeof TABS,
  params: () => Promise<Record<string, unknown>>,
): Promise<CommandResult> {
  // The parameters are spread last, so a handler mustn't return `tab` or `autoSubmit`: it would
  // overwrite these.
  return openScreen(command, SEARCH, {
    tab: TABS[command],
    autoSubmit: 'true',
    ...given(await params()),
  });
}

/**
 * The position is used when it was asked for, or when no region was named. With both a region and
 * the wish for the position, both are handed on.
 */
export const handleSearchHotels = (args: CommandArgs): Promise<CommandResult> =>
  openSearch('SearchHotels', async () => ({
    destination: args.region,
    checkInDate: args.check_in_date,
    checkOutDate: args.check_out_date,
    noOfRooms: args.no_of_rooms,
    ...people(args),
    ...near(await pointHere(wantsHere(args) || !args.region)),
  }));

async function nameOf({ latitude, longitude }: Point): Promise<string> {
  const place = await reverseGeocodeSafe(latitude, longitude);
  // Leaves out what isn't known: city and region are joined by a comma, one alone stands by
  // itself, and neither gives an empty text.
  return [place?.city, place?.region].filter(Boolean).join(', ');
}

export const handleSearchActivities = (args: CommandArgs): Promise<CommandResult> =>
  openSearch('SearchActivities', async () => {
    // Fetched before the object is built, since both the name and the coordinates come from it.
    // The name is looked up only when no region was given.
    const at = await pointHere(wantsHere(args) || !args.region);
    return {
      destination: args.region || (at && (await nameOf(at))),
      startDate: args.start_date,
      endDate: args.end_date,
      ...near(at),
    };
  });

export const handleSearchFlights = (args: CommandArgs): Promise<CommandResult> =>
  openSearch('SearchFlights', async () => {
    // The position stands in for a missing place of departure, so `start_location` decides here,
    // not the region. It goes out under the names of the origin, which is why `near` isn't used.
    const at = await pointHere(wantsHere(args) || !args.start_location);
    return {
      origin: args.start_location,
      destination: args.end_location,
      departureDate: args.departure_date,
      returnDate: args.return_date,
      ...people(args),
      oneWay: !!args.one_way,
      originLatitude: at?.latitude,
      originLongitude: at?.longitude,
      useCurrentLocation: !!at,
    };
  });

/** Finds restaurants first, and opens their list when there are any. */
export async function handleSearchRestaurants(args: CommandArgs): Promise<CommandResult> {
  const command = 'SearchRestaurants';
  const { region, cuisine } = args;
  // Asks positionHere itself, because a refusal and a failure are answered differently below. Both
  // end the search only when no region was named; otherwise the region is used.
  const here = wantsHere(args) || !region ? await positionHere() : null;
  if (!region && here === 'refused')
    return refused(command, 'common.voice_cmd_location_needed_restaurants');
  if (!region && !here) return refused(command, 'common.voice_cmd_could_not_get_location_specify');
  const isHere = here !== null && here !== 'refused';
  // The phone's position replaces the region altogether: `location` stays empty and the
  // coordinates are those of the phone. Without it, coordinates that came with the arguments are
  // used.
  const search = {
    location: isHere ? '' : String(region ?? ''),
    cuisine: cuisine ? String(cuisine) : undefined,
    ...mapPositionOf(isHere ? here : args),
  };
  try {
    const restaurants = await searchRestaurants(search);
    if (!restaurants.length) {
      const { location: place, cuisine: kind } = search;
      // `place` is empty when the search went by the phone's position, and then there is no name
      // to put into the answer.
      if (!place) return refused(command, 'common.voice_cmd_no_restaurants');
      return kind
        ? refused(command, 'common.voice_cmd_no_cuisine_in', { region: place, cuisine: kind })
        : refused(command, 'common.voice_cmd_no_restaurants_in', { region: place });
    }
    // What was found goes along to the list, together with the criteria.
    const { pathname, params } = restaurantResultsRoute(search, restaurants);
    return openScreen(command, pathname, params);
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_restaurants_failed');
  }
}
