import { Hono } from 'hono';
import type { PackageSearchResult } from '@/records/agencyPackage';
import type { Call, ServerEnv } from '../../core/backend';
import { jsonBody, signedIn, wholeNumber, wordsFor } from '../../core/caller';
import { once } from '../../core/once';
import { Refusal } from '../../core/refusal';
import { say } from '../../planner/words/said';
import { readPlaces } from '../../planner/reading/readPlaces';
import { plainText } from '../../planner/words/plainText';
import { nameFor } from '../../trips/nameFor';
import { tripsOf } from '../../trips/trips';
import { letAgencyAnswer } from '../agency/answer';
import { conversationsOf } from '../agency/conversations';
import { wishOfTrip } from './recommendationRoutes';
import { agenciesFor, toursFor, type TourWish, withParty } from './tourMatch';

/** Tours that are looked for, and travellers' wishes on their way to agencies. */
export const packageRoutes = new Hono<ServerEnv>();

const MOST_AGENCIES = 5;
const OLDEST_CHILD = 17;

type Criteria = Record<string, unknown>;

interface Asked extends TourWish {
  place: string | null;
  adults: number | null;
}

function countriesIn(text: string): string[] {
  const { places } = readPlaces(text, plainText(text), undefined);
  return places.flatMap((place) => {
    if (place.type === 'country') return place.code;
    if (place.type === 'region') return place.cities.map((city) => city.country_code);
    return (place.type === 'city' ? place.city : place.town).country_code;
  });
}

/** As an address or a body says it; what is no such value is left out. */
function readWish(call: Call, criteria: Criteria): Asked {
  const text = (name: string) => String(criteria[name] ?? '').trim() || null;
  const number = (name: string) => wholeNumber(String(criteria[name] ?? '')) || null;
  const list = (name: string) => [criteria[name] ?? []].flat().map(String);
  const account = call.get('account');
  const trip = tripsOf(call.get('backend')).get(number('trip') ?? 0);
  if (trip && account && trip.owner === account.id)
    return {
      ...wishOfTrip(trip, wordsFor(call).language),
      place: trip.record.region ?? null,
      adults: trip.record.no_of_adults ?? null,
    };
  const place = text('place');
  const countries = list('country');
  const ages = list('ages')
    .filter((age) => /^\d+$/.test(age) && Number(age) <= OLDEST_CHILD)
    .map(Number);
  const adults = number('adults');
  const start = text('start_on');
  return {
    place,
    countries: countries.length ? countries : [...new Set(place ? countriesIn(place) : [])],
    start_on: start && !Number.isNaN(Date.parse(start)) ? start : null,
    days: number('days'),
    adults,
    travelers: adults ? adults + ages.length : number('party'),
    ages,
    language: text('language'),
    budget_cents: (number('budget') ?? 0) * 100 || null,
  };
}

packageRoutes.get('/api/mobile/package_search', (call) => {
  const backend = call.get('backend');
  const { 'country[]': country, 'ages[]': ages, ...single } = call.req.queries();
  const one = Object.entries(single).map(([name, [value]]) => [name, value] as const);
  const wish = readWish(call, { ...Object.fromEntries(one), country, ages });
  const words = wordsFor(call);
  const found = toursFor(backend, wish).map((tour) => {
    // Without a date of its own, a tour is planned for the days that were asked for.
    const isCustom = !!wish.start_on && !tour.departure;
    const differences = tour.differences?.filter((code) => !isCustom || code !== 'on_request');
    const offer = { ...tour, kind: isCustom ? 'custom' : tour.kind, differences };
    return withParty(offer, wish, words);
  });
  const isBest = ({ differences }: (typeof found)[number]) =>
    !differences?.some((code) => code !== 'no_child_price');
  const account = call.get('account');
  const trips = account ? tripsOf(backend).ofOwner(account.id, 'user_trip') : [];
  return call.json({
    best: found.filter(isBest),
    close: found.filter((tour) => !isBest(tour)),
    needs_place: !!wish.place && !wish.countries.length,
    query: {
      place: wish.place,
      country_codes: wish.countries,
      start_on: wish.start_on,
      days: wish.days,
      party_size: wish.travelers,
      adults: wish.adults,
      children_ages: wish.ages,
      guide_language: wish.language,
      budget_cents: wish.budget_cents,
    },
    my_trips: trips.map((trip) => ({
      id: trip.id,
      name: nameFor(trip, wordsFor(call)),
      from_date: trip.record.from_date,
    })),
  } satisfies PackageSearchResult);
});

packageRoutes.post('/api/mobile/travel_requests', once, async (call) => {
  const { id: accountId } = signedIn(call);
  const backend = call.get('backend');
  const words = wordsFor(call);
  const wish = readWish(call, await jsonBody(call));
  if (!wish.countries.length) throw new Refusal(422, say('unknown_place'));
  const place = wish.place ?? wish.countries.join(', ');
  const facts = [
    wish.days ? words.say('days', { place, count: wish.days }) : place,
    wish.start_on,
    wish.ages.length && words.say('tour_request_ages', { ages: wish.ages.join(', ') }),
  ];
  const body = words.say('tour_request', { wish: facts.filter(Boolean).join(' · ') });
  const asked = agenciesFor(wish).slice(0, MOST_AGENCIES);
  backend.database.together(() => {
    for (const { id: agencyId } of asked) {
      const conversation = conversationsOf(backend).add({
        accountId,
        agencyId,
        tourId: null,
        contactShared: false,
        partySize: wish.travelers ?? 1,
      });
      conversationsOf(backend).write(conversation.id, { from: 'traveler', body });
      letAgencyAnswer(backend, conversation, words);
    }
  });
  return call.json({ sent: asked.length }, 201);
});
