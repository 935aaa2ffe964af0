import { Hono } from 'hono';
import { isReferring } from '../../src/sentences/cues';
import { languagesOf } from '../../src/sentences/languages';
import { LEFT_OUT } from '../../src/sentences/marks';
import { leaveOut, plainRequest } from '../../src/sentences/plainRequest';
import { placeAmong } from '../../src/sentences/tripWish';
import { says } from '../../src/sentences/understand';
import type { CommandArgs, CommandMatch } from '../../src/records/voiceCommand';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField } from '../core/caller';
import { dateIn } from '../core/dates';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { addDays } from '../planner/guide/calendar';
import { readDates } from '../planner/reading/readDates';
import { findNamed } from '../planner/reading/gazetteer';
import { placeSought } from '../planner/reading/placeSought';
import { longestRequest } from '../planner/planTrip';
import { countAll, countOf } from '../planner/reading/countPeople';
import { readAges, withBabyYears } from '../planner/reading/readAges';
import { readLength } from '../planner/reading/readLength';
import { readParty } from '../planner/reading/readParty';
import { readRequest } from '../planner/reading/readRequest';
import { has, numberSource, wordsOf } from '../planner/words/lexicon';
import { plainText } from '../planner/words/plainText';
import { findTrips } from './findTrips';
import { readRooms, withoutRooms } from './readRooms';
import { matchInTowns } from './townsAsked';

/** Understands requests in words, by the rules that a phone without a network follows too. */
export const matchRoutes = new Hono<ServerEnv>();

/** How the forms of a search call its first and last day. */
const dateFields: Partial<Record<string, [from: string, to: string]>> = {
  SearchHotels: ['check_in_date', 'check_out_date'],
  SearchActivities: ['start_date', 'end_date'],
  SearchFlights: ['departure_date', 'return_date'],
};

const BABY_AGE = 1;

/** How old the children are, as far as it is said. A baby needs no bed and no seat. */
function agesOf(text: string, kids: number): number[] {
  const ages = readAges(text).slice(0, kids);
  const babies = Math.max(countAll(text, countOf('baby')), Number(has(text, 'baby')));
  const without = babies - ages.filter((age) => age <= BABY_AGE).length;
  const more = Math.max(0, Math.min(without, kids - ages.length));
  return [...ages, ...Array<number>(more).fill(BABY_AGE)];
}

const we = new RegExp(wordsOf('we'), 'gu');
const number = new RegExp(`(?<!\\p{L})${numberSource}(?!\\p{L})`, 'u');

/** "A hotel for our trip" doesn't tell how many we are. */
const isOnlyWe = (text: string) =>
  !number.test(text) && readParty(text.replace(we, ' '), false, false).adults === 1;

/** Who comes along, as far as it is said. The app knows the trip, and its forms what is usual. */
function peopleOf(text: string): CommandArgs {
  const { adults, kids } = readParty(text, false, false);
  const ages = agesOf(text, kids);
  const isTold = adults + kids > 1 && !(adults === 2 && isOnlyWe(text));
  return {
    ...((isTold || has(text, 'onePerson')) && { no_of_adults: adults }),
    ...(kids > 0 && { no_of_kids: kids }),
    ...(ages.length > 0 && { children_ages: ages }),
  };
}

/** How long the trip will be that the planner makes of a wish, whoever chooses that. */
function lengthOf({ query, region }: CommandArgs, today: string): CommandArgs {
  const words = String(query).slice(0, longestRequest);
  const read = readRequest({ query: words, focusTags: [], today });
  if ('refused' in read) return { no_of_days: read.days ?? undefined };
  const { days, daysNamed } = read.wish;
  // Of "plan a trip there", only the app knows where that is.
  return { no_of_days: daysNamed || !isReferring(String(region ?? '')) ? days : undefined };
}

function detailsOf({ command, args }: CommandMatch, text: string, today: string): CommandArgs {
  const fields = dateFields[command];
  if (!fields) return command === 'PlanTrip' && args.query ? lengthOf(args, today) : {};
  const { fromDate, days, back, rest, isBack } = readDates(plainText(text), today);
  // The Sagrada Família brings no family.
  const others = rest.replace(plainText(String(args.region ?? '')), ' ');
  const people = {
    ...(command !== 'SearchActivities' && peopleOf(withoutRooms(others))),
    ...(command === 'SearchHotels' && { no_of_rooms: readRooms(rest) }),
  };
  if (!fromDate) return people;
  const [from, to] = fields;
  if (isBack) return { ...people, [to]: fromDate };
  // "Next weekend, three nights", "two nights from December 11"
  const length = Math.max(days ?? 0, readLength(withBabyYears(rest)) ?? 0);
  const last = length > 1 ? addDays(fromDate, length - 1) : undefined;
  return {
    ...people,
    [from]: fromDate,
    [to]: back ?? last,
  };
}

/**
 * Of "Lunch in Alfama on Sunday", the trip to Lisbon that is under way or to come is changed. Where no trip
 * of theirs leads there, a table is looked for.
 */
function changeThere(call: Call, match: CommandMatch, text: string, today: string) {
  const { command, args } = match;
  const isLoose = command === 'ModifyTrip' && !args.region && !args.about;
  const sought = isLoose ? placeSought(text) : null;
  if (!sought?.cities.length) return { match };
  const trips = call.get('account') ? findTrips(call, sought.cities[0].city, 0) : [];
  const trip = trips.find(({ record }) => (record.to_date ?? today) >= today);
  if (trip || !says('eatery', plainRequest(text).text)) return { match, tripId: trip?.id };
  return {
    match: { ...match, command: 'SearchRestaurants' as const, args: { region: sought.called } },
  };
}

/** "Save my trip to my phone" names none, and "add a day in Naples" may only say where on a trip. */
function namesTrip(call: Call, { region, about, action, wish }: CommandArgs): boolean {
  if (!region || about || action || !call.get('account')) return !!region;
  const name = String(region);
  return (!wish && !!findNamed(name)) || findTrips(call, name, 0).length > 0;
}

/** "My trip" is the one in view. Without one, the traveller chooses among all. */
function tripOf(call: Call, { command, args }: CommandMatch, text: string, tripInView: unknown) {
  const isChange = command === 'ModifyTrip';
  const isSaved = command === 'DownloadTripOffline';
  const isAboutTrip = isChange || isSaved || command === 'NavigateToUserTripPreferenceOverview';
  if (!isAboutTrip || namesTrip(call, args)) return {};
  const told = { region: undefined, wish: isChange && args.region ? text : args.wish };
  if (isSaved || args.no_of_days) return told;
  return { ...told, ...(tripInView ? { tripId: tripInView } : { region: '' }) };
}

/**
 * "A week's cruise from Barcelona", "a rental car for 7 days" and a package tour plan no trip: they are told
 * where to look. "Ten days in Egypt with a Nile cruise" is a trip.
 */
function isBookedAlone(text: string): boolean {
  const heard = plainRequest(text);
  return languagesOf(heard.text).some(({ list }) => {
    const without = (name: string) => leaveOut(heard, list(name), LEFT_OUT);
    const isAlone = (name: string) =>
      list(name).test(heard.text) && !placeAmong(without(name), (one) => !!findNamed(one));
    if (list('packageTour').test(heard.text))
      return !list('planOrder').test(without('packageTour').text);
    return isAlone('cruise') || isAlone('carHireThere');
  });
}

matchRoutes.post('/audio_commands/match', async (call) => {
  const body = await jsonBody(call);
  const text = textField(body, 'text').trim();
  if (!text) throw new Refusal(400, 'Send the request as "text"');
  if (text.normalize('NFKC').length > longestRequest)
    throw new Refusal(422, say('too_much_text', { count: longestRequest }));
  const { trip_id: tripInView } = (body.context ?? {}) as { trip_id?: unknown };
  const timeZone = textField(body, 'timezone') || 'UTC';
  const today = dateIn(timeZone, call.get('backend').now());
  const read = matchInTowns(text);
  const meant = tripInView
    ? { match: read, tripId: tripInView }
    : changeThere(call, read, text, today);
  const { originalText, isWish: _, ...match } = meant.match;
  if (match.command === 'PlanTrip' && isBookedAlone(text))
    return call.json({ command: 'AnswerQuestion', args: { query: text }, original_text: text });
  const trip = tripOf(call, match, text, meant.tripId);
  const args = { ...match.args, ...detailsOf(match, text, today), ...trip };
  return call.json({ ...match, args, original_text: originalText });
});
