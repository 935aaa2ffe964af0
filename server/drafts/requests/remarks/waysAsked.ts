import { kilometres, minutesBetween, minutesOnFoot } from '../../../planner/guide/distance';
import { clockOf } from '../../../planner/guide/openHours';
import { cityOf } from '../../../planner/guide/places';
import type { DayTrip } from '../../../planner/guide/places.types';
import { say, tell } from '../../../planner/words/said';
import type { TripWords } from '../../../planner/words/tripWords';
import { lengthOf } from '../../../talk/daySummary';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { knownPlace, spotOf } from '../../../trips/hours/stopEntries';
import { leastForSteps, strainOn } from '../../doing/lessWalking';
import { says, type Token } from '../../orders/token';
import { stopsOf } from '../../draftDays';
import { cityOfDay, isHub, isJourney, visitsOf } from '../../plan';
import { daysAsked, placesAsked, valueOf, whatsOf, type Named, type Question } from './asked';
import { entriesOn, headOf, told } from './hoursAsked';
import type { Reply } from './offer';

/** So many ways are told at once. */
const MOST = 4;
/** As far as people walk, and as far as some like to. */
const [WALK, LONG_WALK] = [1.8, 4];

export function wayBetween(from: Named, to: Named, { words, is }: Question): string | null {
  if (!from.spot || !to.spot) return null;
  const km = kilometres(from.spot, to.spot);
  // "Can we walk there?"
  const isOnFoot = km < (is('onFoot') ? LONG_WALK : WALK);
  const way = isOnFoot ? minutesOnFoot(km) : minutesBetween(from.spot, to.spot);
  const minutes = Math.max(5, Math.round(way / 5) * 5);
  return words.say(isOnFoot ? 'way_on_foot' : 'way_by_transit', {
    from: from.name,
    to: to.name,
    minutes,
    km: Math.round(km),
  });
}

/** "How do we get to Florence?", "how long is the train from Rome?": as the plan tells on the day of the journey. */
function journeyTo({ tokens, plan, words, is }: Question): string | null {
  const towns = tokens.flatMap(({ is, value }) => (is === 'town' ? String(value) : []));
  const isIn = (town: string, at: number) => plan.days[at]?.record.trip_region?.startsWith(town);
  const between = plan.days.filter(
    (day, at) =>
      isJourney(day) && towns.length && towns.every((town) => isIn(town, at) || isIn(town, at - 1)),
  );
  const there = between.filter((day) => towns.some((town) => isIn(town, plan.days.indexOf(day))));
  // "Which beach is easiest to get to from Lisbon?" is about no train.
  const days = there.length || !is('ride') ? there : between;
  const [said] = days
    .flatMap(entriesOf)
    .flatMap((entry) => (entry.is === 'note' ? entry.said : []));
  return said ? tell(said, words) : null;
}

/** "What time do we get to Florence?": when the train leaves and arrives, as the plan has it. */
export function rideAsked(question: Question): string | null {
  const { tokens, plan } = question;
  const towns = tokens.flatMap(({ is, value }) => (is === 'town' ? String(value) : []));
  const asked = valueOf<number[]>(tokens, 'days');
  const isNear = (at: number) =>
    towns.some((town) =>
      [at - 1, at].some((on) => plan.days[on]?.record.trip_region?.startsWith(town)),
    );
  const lines = plan.days.flatMap((day, at) => {
    const hubs = stopsOf(day).filter((stop) => isHub(stop) && stop.visit);
    if (hubs.length < 2 || (asked && !asked.includes(at)) || (towns.length && !isNear(at)))
      return [];
    return [
      headOf(at, question),
      ...hubs.map(
        ({ name, visit }, index) => `${clockOf(index ? visit!.from : visit!.to)} ${name ?? ''}`,
      ),
    ];
  });
  return lines.join('\n') || null;
}

/** Where the way to a place begins that day: at the stop before it, or in bed, as for what isn't planned. */
function placeBefore({ at, name, known }: Named, { plan }: Question): Named | null {
  const day = at === undefined ? undefined : plan.days[at];
  const home = known && cityOf(known.place.id);
  if (!day) return bedOn(home ? plan.days.findIndex((one) => cityOfDay(one) === home) : -1, plan);
  const stops = visitsOf(day);
  const before = stops[stops.findIndex((stop) => stop.name === name) - 1];
  return before ? { name: before.name ?? '', spot: spotOf(before), known: null } : bedOn(at!, plan);
}

/** Where they sleep after a day. */
export function bedOn(at: number, plan: Question['plan']): Named | null {
  const bed = plan.days[at]?.record.location_for_sleep;
  return bed && typeof bed === 'object' && !bed.transit_hub_type
    ? { name: bed.name ?? '', spot: spotOf(bed), known: null }
    : null;
}

export const wayOut = ({ travel, travel_minutes: minutes }: DayTrip, words: TripWords): string =>
  tell(say('way_out', { minutes, by: say(`going_by_${travel}`) }), words);

/** "How long does the boat take to Burano?" isn't about the boat tour. */
function withoutBoat(question: Question): Question {
  const isBoat = ({ value }: Token) => value === 'cruise';
  const { tokens, is } = question;
  const isOther = is('length') && tokens.some((one) => whatsOf(one).length && !isBoat(one));
  return isOther ? { ...question, tokens: tokens.filter((one) => !isBoat(one)) } : question;
}

/** How far the hotel is from each of these; on the last day, they still come from there. */
function fromHotel(places: Named[], question: Question): string | null {
  const ways = places.flatMap((place) => {
    const at = place.at ?? 0;
    const bed = bedOn(at, question.plan) ?? bedOn(Math.max(0, at - 1), question.plan);
    return (bed && wayBetween(bed, place, question)) ?? [];
  });
  return ways.join('\n') || null;
}

/** "How far is it from the monastery to the tower?" */
export function wayAsked(asked: Question): string | null {
  const question = withoutBoat(asked);
  const { tokens, words } = question;
  const places = placesAsked(question);
  // "From the cathedral in Porto down to the river" is no journey.
  const journey = places.length ? null : journeyTo(question);
  if (journey) return journey;
  // "Is Belém far from the centre?"
  const named = tokens.filter((token) => whatsOf(token).length && token.value !== 'centre');
  const days = tokens.filter(({ is }) => is === 'days' || is === 'town');
  const [one, other] =
    named.length > 1
      ? named.map((token) => placesAsked({ ...question, tokens: [token, ...days] })[0])
      : places;
  // Of two places, one isn't known, or "the ferry to the statue" is one with it.
  if (!one || (!other && named.length > 1) || other?.name === one.name) return null;
  // "Is dinner near the hotel?"
  if (says(tokens, 'hotel') || question.is('hotel') || question.is('staying'))
    return fromHotel(places, question);
  const trip = [one, other].find((place) => place?.known?.type === 'day_trip')?.known;
  if (trip?.type === 'day_trip') return wayOut(trip.place, words);
  // "Is the restaurant far to walk?": each of them from the stop before it
  if (other && named.length === 1) {
    const ways = places.slice(0, MOST).flatMap((place) => {
      const before = placeBefore(place, question);
      return (before && wayBetween(before, place, question)) ?? [];
    });
    return ways.join('\n') || null;
  }
  if (other) return wayBetween(one, other, question);
  const before = placeBefore(one, question);
  return before && wayBetween(before, one, question);
}

/** "Isn't that a lot of walking on Sunday?" */
export function walkAsked(question: Question): Reply | null {
  const { plan, words } = question;
  const days = daysAsked(question);
  if (!days?.length) return null;
  // Nobody goes to Montserrat on foot.
  const inTown = (at: number) =>
    visitsOf(plan.days[at]!).filter((stop) => knownPlace(stop)?.type !== 'day_trip');
  const km = Math.round(days.reduce((sum, at) => sum + lengthOf(inTown(at)), 0));
  const ways = words.say('going_km', { km: Math.max(1, km) });
  const [at] = days;
  const day = plan.days[at!]!;
  if (!leastForSteps(day)) return [ways, strainOn(day, false, { words }) ?? ''].join('\n').trim();
  return {
    reply: `${ways}\n${words.say('less_walking_offer', { day: at! + 1 })}`,
    order: { do: 'ease', like: 'walk', days: [at!] },
  };
}

/** "Will my mother-in-law manage Sunday?": how far they go that day, and whether to make it less. */
export function dayManaged(question: Question): Reply | null {
  const isOfDay = says(question.tokens, 'days') && !placesAsked(question).length;
  return isOfDay ? walkAsked(question) : null;
}

/** "What time should we leave the hotel on Sunday?": when the first visit begins, and how far that is. */
export function leavingAsked(question: Question): string | null {
  const [at = 0] = daysAsked(question) ?? [];
  const [first] = entriesOn(question, [at]);
  const stop = first?.entry.stop;
  const bed = bedOn(at, question.plan);
  if (!first || !stop || !bed) return null;
  const place = { name: stop.name ?? '', spot: spotOf(stop), known: null };
  return [told([first], question), wayBetween(bed, place, question) ?? []].flat().join('\n');
}

/** "Where's the hotel?" */
export function hotelAsked({ plan }: Question): string | null {
  const beds = plan.days.flatMap((_day, at) => bedOn(at, plan)?.name ?? []);
  return [...new Set(beds)].join('\n') || null;
}
