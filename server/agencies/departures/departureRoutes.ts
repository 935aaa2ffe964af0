import { Hono } from 'hono';
import type { AgencyDeparture } from '@/records/departure';
import type { AgencyDepartureInfo, UserTrip } from '@/records/trip';
import { adding } from '../../core/adding';
import type { Call, ServerEnv } from '../../core/backend';
import { idParam, jsonBody, signedIn, textField, wordsFor } from '../../core/caller';
import { notFound, Refusal } from '../../core/refusal';
import { nameFor } from '../../trips/nameFor';
import { tripsOf } from '../../trips/trips';
import { watchingOf } from '../../watch/watching';
import { reviewsOf } from '../agency/reviews';
import { departuresOf } from './departures';
import type { Departure, Member } from './departures.types';
import { groupMessagesOf } from './groupMessages';
import { membersOf } from './members';
import { checkPass, childrenIn } from './passes';

/** Travelling with the group of an agency. Stands before the trips' own routes. */
export const departureRoutes = new Hono<ServerEnv>();

const ONE = '/departures/:code';
const SHOWN_DAYS = 3;
const MOST_EVENTS = 100;

departureRoutes.use(async (call, next) => {
  membersOf(call.get('backend')).seatThoseWhoAsked();
  await next();
});

function named(call: Call): Departure {
  const found = departuresOf(call.get('backend')).byCode(call.req.param('code') ?? '');
  if (!found) throw notFound('Departure');
  return found;
}

const seatsLeft = (call: Call, { id, offer }: Departure) =>
  offer.seats - membersOf(call.get('backend')).travelers(id);

const seatsOf = (call: Call, departure: Departure): AgencyDeparture['state'] =>
  seatsLeft(call, departure) > 0 ? 'joinable' : 'waitlist';

departureRoutes.get(ONE, (call) => {
  const departure = named(call);
  const { id, offer, agency, from, to, tripId } = departure;
  const backend = call.get('backend');
  const account = call.get('account');
  const member = account && membersOf(backend).find(id, account.id);
  const days = tripsOf(backend)
    .days(tripId)
    .map(({ content }, i) => ({ number: i + 1, name: nameFor({ content }, wordsFor(call)) }));
  // A line that counts one day takes as much room as that day.
  const shown = days.length > SHOWN_DAYS + 1 ? SHOWN_DAYS : days.length;
  const { name, logo_url, color } = agency;
  const answer: AgencyDeparture = {
    name: offer.name,
    state: seatsOf(call, departure),
    join_mode: offer.join_mode,
    children: offer.children,
    ...(member?.tripId && { membership: { user_trip_preference_id: member.tripId } }),
    ...(member?.status === 'pending' && { join_request: member.status }),
    no_of_days: offer.days,
    start_date: from,
    end_date: to,
    days: days.slice(0, shown),
    more_days: days.length - shown,
    brand: { name, logo_url, color },
  };
  return call.json(answer);
});

departureRoutes.post(`${ONE}/join`, async (call) => {
  const { id: accountId } = signedIn(call);
  const departure = named(call);
  const members = membersOf(call.get('backend'));
  // Who joined already and never heard so asks again.
  if (!members.find(departure.id, accountId)?.tripId) {
    if (seatsOf(call, departure) !== 'joinable') throw new Refusal(422, 'full_request');
    const body = await jsonBody(call);
    const childrenAges = childrenIn(departure, body);
    if (seatsLeft(call, departure) < 1 + childrenAges.length) throw new Refusal(422, 'full');
    const pass = checkPass(departure, body, (code) => members.isPassUsed(departure.id, code));
    members.join(departure, accountId, { pass, childrenAges });
  }
  const { tripId } = members.find(departure.id, accountId)!;
  return call.json({ user_trip_preference_id: tripId }, 201);
});

departureRoutes.post(`${ONE}/request_join`, (call) => {
  const { id } = signedIn(call);
  const departure = named(call);
  if (seatsOf(call, departure) !== 'waitlist') throw new Refusal(422, 'not_joinable');
  membersOf(call.get('backend')).ask(departure, id);
  return call.json({ success: true });
});

/** The codes of departures are short links as well. */
departureRoutes.get('/:code{[a-zA-Z]{6}\\.json}', (call, next) => {
  const code = call.req.param('code').slice(0, -'.json'.length);
  const found = departuresOf(call.get('backend')).byCode(code);
  return found ? call.json({ type: 'departure', short_token: found.offer.code }) : next();
});

function infoOf(call: Call, member: Member): AgencyDepartureInfo {
  const { departureId, isSharing, status, tripId } = member;
  const backend = call.get('backend');
  const { offer, agency, to } = departuresOf(backend).get(departureId)!;
  const isOver = status === 'joined' && to < departuresOf(backend).today();
  const { name, logo_url, color, contacts } = agency;
  return {
    brand: { name, logo_url, color, contacts },
    guide: offer.guide && { name: offer.guide.name, whatsapp: offer.guide.whatsapp },
    share_checkins: isSharing,
    messages: groupMessagesOf(backend).of(departureId),
    review_eligible: isOver && !reviewsOf(backend).isReviewed(tripId!),
    extras: offer.extras,
    activities_search_enabled: true,
  };
}

departureRoutes.use(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}',
  adding<UserTrip>((call, trip) => {
    const member = membersOf(call.get('backend')).ofTrip(trip.id);
    return member ? { ...trip, agency_departure: infoOf(call, member) } : trip;
  }),
);

departureRoutes.patch('/api/mobile/departure_memberships/:tripId{\\d+}', async (call) => {
  const { id } = signedIn(call);
  const backend = call.get('backend');
  const tripId = idParam(call, 'tripId');
  if (membersOf(backend).ofTrip(tripId)?.accountId !== id) throw notFound('Membership');
  const isSharing = (await jsonBody(call)).share_checkins === true;
  membersOf(backend).share(tripId, isSharing);
  if (isSharing) watchingOf(backend).enable(tripId);
  tripsOf(backend).put(tripsOf(backend).get(tripId)!);
  return call.json({ share_checkins: isSharing });
});

/** Nobody counts here. Whatever isn't acknowledged would come again. */
departureRoutes.post('/api/mobile/departure_usage', async (call) => {
  const { events } = await jsonBody(call);
  const read = (Array.isArray(events) ? events : []).slice(0, MOST_EVENTS) as object[];
  const acknowledged = read.map((event) => textField({ ...event }, 'client_key')).filter(Boolean);
  return call.json({ acknowledged });
});

departureRoutes.get('/api/mobile/agency_invite', (call) =>
  call.json({ url: `${new URL(call.req.url).origin}/agency/register` }),
);
