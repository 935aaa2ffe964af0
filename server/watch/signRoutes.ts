import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField, todayOf } from '../core/caller';
import { Refusal } from '../core/refusal';
import { notificationsOf } from '../notifications/notifications';
import { ownTrip } from '../trips/tripAccess';
import { nameFor } from '../trips/nameFor';
import type { StoredTrip } from '../trips/trips';
import { signTime } from './signTime';
import { type Sign, watchingOf } from './watching';

/** What a traveller tells those who watch over them. */
export const signRoutes = new Hono<ServerEnv>();

const ONE = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';
const DAY_MS = 86_400_000;

function degrees(value: unknown, limit: number): number {
  if (typeof value === 'number' && Math.abs(value) <= limit) return value;
  throw new Refusal(422, 'Say where you are');
}

function dayOf(call: Call, { record }: StoredTrip, said: unknown, madeAt: number): number {
  if (typeof said === 'number' && said >= 1) return Math.floor(said);
  const timeZone = call.get('account')?.timeZone ?? undefined;
  const date = new Date(madeAt).toLocaleDateString('sv-SE', { timeZone });
  const start = record.from_date ?? todayOf(call);
  return Math.max(1, Math.round((Date.parse(date) - Date.parse(start)) / DAY_MS) + 1);
}

/** Answers how many were told. */
function alert(call: Call, trip: StoredTrip, kind: Sign['kind']): number {
  const backend = call.get('backend');
  const watching = watchingOf(backend);
  const watchers = watching.watchers(trip.id);
  const accounts = accountsOf(backend);
  const name = accounts.get(trip.owner!)?.user.full_name ?? '';
  const data = { screen: 'watch', watch_token: watching.tokenOf(trip.id) };
  for (const watcher of watchers)
    notificationsOf(backend).add(watcher, {
      title: (words) => words.say(`${kind}_alert`, { name }),
      body: (words) => nameFor(trip, words) ?? '',
      data,
    });
  return watchers.length;
}

const take = (kind: Sign['kind']) => async (call: Call) => {
  const trip = ownTrip(call);
  const body = await jsonBody(call);
  const key = textField(body, 'client_key');
  if (!key) throw new Refusal(422, 'An event needs a key');
  const backend = call.get('backend');
  const watching = watchingOf(backend);
  const heard = backend.now();
  const said = Date.parse(textField(body, 'recorded_at')) || heard;
  const told = { kind, said, heard, beforeSos: textField(body, 'before_sos') };
  const isNew = watching.add(trip.id, {
    client_key: key,
    kind,
    latitude: degrees(body.latitude, 90),
    longitude: degrees(body.longitude, 180),
    accuracy: typeof body.accuracy === 'number' ? body.accuracy : null,
    day: dayOf(call, trip, body.day_index, Math.min(said, heard)),
    recorded_at: new Date(signTime(told, watching.signs(trip.id))).toISOString(),
    said_at: said,
    heard_at: heard,
  });
  const watchers = isNew ? alert(call, trip, kind) : watching.watchers(trip.id).length;
  return call.json({ success: true, duplicate: !isNew, watchers });
};

signRoutes.post(`${ONE}/check_in`, take('check_in'));
signRoutes.post(`${ONE}/sos`, take('sos'));
