import { Hono } from 'hono';
import type { GuidedTraveler, GuideDeparture } from '@/records/departure';
import { accountsOf } from '../../accounts/accounts';
import type { Call, ServerEnv } from '../../core/backend';
import { fullAccount, idParam, jsonBody, signedIn, textField } from '../../core/caller';
import { once } from '../../core/once';
import { notFound, Refusal } from '../../core/refusal';
import { notificationsOf } from '../../notifications/notifications';
import { daysFromTo } from '../../planner/guide/calendar';
import { tripsOf } from '../../trips/trips';
import { newestSign } from '../../watch/callsIn';
import { nearestStop } from '../../watch/nearestStop';
import { tellOfSign } from '../../watch/tellOfSign';
import { watchingOf } from '../../watch/watching';
import { departuresOf } from './departures';
import type { Departure, Member } from './departures.types';
import { groupMessagesOf } from './groupMessages';
import { membersOf } from './members';

/** What the guide of a group sees and sends. Stands before the calls of those who watch over a trip. */
export const guideRoutes = new Hono<ServerEnv>();

const LIST = '/api/mobile/guide_departures';
const LONGEST_MESSAGE = 500;

const nameOf = (call: Call, accountId: number) =>
  accountsOf(call.get('backend')).get(accountId)?.user.full_name ?? 'Guest';

function led(call: Call): Departure[] {
  const { user } = signedIn(call);
  if (user.anonymous || !user.email) return [];
  return departuresOf(call.get('backend')).ledBy(user.email);
}

function travelerOf(call: Call, { accountId, tripId }: Member): GuidedTraveler {
  const backend = call.get('backend');
  const watching = watchingOf(backend);
  const last = newestSign(watching.signs(tripId!));
  const days = tripsOf(backend).days(tripId!);
  const near =
    last &&
    nearestStop(
      days.map(({ record }) => record),
      last.latitude,
      last.longitude,
    );
  const token = watching.tokenOf(tripId!);
  return {
    name: nameOf(call, accountId),
    checked_in_at: last?.recorded_at,
    location_name: near && near.distance_km < 1 ? near.name : null,
    sos: last?.kind === 'sos',
    watch_url: token && `${new URL(call.req.url).origin}/watch/${token}`,
  };
}

function groupOf(call: Call, departure: Departure): GuideDeparture {
  const { id, offer, agency, from, to } = departure;
  const backend = call.get('backend');
  const members = membersOf(backend);
  const travelers = members
    .joined(id)
    .filter(({ isSharing }) => isSharing)
    .map((member) => travelerOf(call, member));
  const today = departuresOf(backend).today();
  return {
    id,
    name: offer.name,
    agency_name: agency.name,
    start_date: from,
    end_date: to,
    running: from <= today && today <= to,
    day_number: daysFromTo(from, today) + 1,
    joined_count: members.travelers(id),
    sharing_count: travelers.length,
    last_checkin_at: travelers
      .flatMap((one) => one.checked_in_at ?? [])
      .sort()
      .at(-1),
    my_copy_id: members.join(departure, signedIn(call).id, { status: 'guide' }),
    travelers,
  };
}

guideRoutes.get(LIST, (call) =>
  call.json({ departures: led(call).map((departure) => groupOf(call, departure)) }),
);

guideRoutes.post(`${LIST}/:id{\\d+}/broadcast`, once, async (call) => {
  const account = fullAccount(call);
  const departure = led(call).find(({ id }) => id === idParam(call, 'id'));
  if (!departure) throw notFound('Departure');
  const body = textField(await jsonBody(call), 'body').trim();
  if (!body || body.length > LONGEST_MESSAGE) throw new Refusal(422, 'Write up to 500 characters');
  const backend = call.get('backend');
  groupMessagesOf(backend).add(departure.id, body);
  const travelers = membersOf(backend).joined(departure.id);
  for (const { accountId, tripId } of travelers) {
    // Copies on phones are read anew when their trip has changed.
    tripsOf(backend).put(tripsOf(backend).get(tripId!)!);
    const data = { screen: 'user_trip', user_trip_preference_id: tripId };
    const title = account.user.full_name ?? departure.agency.name;
    notificationsOf(backend).add(accountId, { title, body, data });
  }
  return call.json({ recipients: travelers.length });
});

/** A guide follows whoever shares their check-ins, and is called when they call for help. */
guideRoutes.post(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}/:kind{check_in|sos}',
  async (call, next) => {
    await next();
    const backend = call.get('backend');
    const tripId = idParam(call, 'preferenceId');
    const member = membersOf(backend).ofTrip(tripId);
    if (!call.res.ok || !member?.isSharing) return;
    const answer = (await call.res.json()) as { duplicate: boolean; watchers: number };
    const { offer } = departuresOf(backend).get(member.departureId)!;
    const leading = offer.guide ? accountsOf(backend).withEmail(offer.guide.email) : [];
    const guides = leading.filter(({ id }) => id !== member.accountId);
    // Whoever hears that nobody follows calls the emergency services, or looks for somebody else.
    const told = { ...answer, watchers: answer.watchers + guides.length };
    call.res = new Response(JSON.stringify(told), call.res);
    if (answer.duplicate || call.req.param('kind') === 'check_in') return;
    const { client_key: key } = await jsonBody(call);
    const sos = watchingOf(backend)
      .signs(tripId)
      .find(({ client_key }) => client_key === key)!;
    const about = { tripId, name: nameOf(call, member.accountId), trip: () => offer.name };
    const readers = guides.map(({ id }) => id);
    tellOfSign(backend, readers, sos, about);
  },
);
