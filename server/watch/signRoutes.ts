import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField, todayOf } from '../core/caller';
import { Refusal } from '../core/refusal';
import type { TripWords } from '../planner/words/tripWords';
import { ownTrip } from '../trips/tripAccess';
import { nameFor } from '../trips/nameFor';
import type { StoredTrip } from '../trips/trips';
import { signTime } from './signTime';
import { tellOfSign } from './tellOfSign';
import { type Sign, watchingOf } from './watching';

/** What a traveller tells those who watch over them. */
export const signRoutes = new Hono<ServerEnv>();

const ONE = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';
const DAY_MS = 86_400_000;

function degrees(value: unknown, limit: number): number {
  if (typeof value === 'number' && Math.abs(value) <= limit) return value;
  throw new Refusal(422, 'Say where you are');
}

/** The night after the last day still belongs to it. */
function dayOf(call: Call, { record }: StoredTrip, said: unknown, madeAt: number): number {
  const last = record.no_of_days || Infinity;
  if (typeof said === 'number' && said >= 1) return Math.min(last, Math.floor(said));
  const timeZone = call.get('account')?.timeZone ?? undefined;
  const date = new Date(madeAt).toLocaleDateString('sv-SE', { timeZone });
  const start = record.from_date ?? todayOf(call);
  const day = Math.round((Date.parse(date) - Date.parse(start)) / DAY_MS) + 1;
  return Math.min(last, Math.max(1, day));
}

/** Answers how many were told. */
function alert(call: Call, trip: StoredTrip, sign: Sign): number {
  const backend = call.get('backend');
  const watchers = watchingOf(backend).watchers(trip.id);
  const name = accountsOf(backend).get(trip.owner!)?.user.full_name ?? '';
  const nameOfTrip = (words: TripWords) => nameFor(trip, words) ?? '';
  tellOfSign(backend, watchers, sign, { tripId: trip.id, name, trip: nameOfTrip });
  return watchers.length;
}

/** By the backend's clock: those of phones are wrong now and then, but they measure well. */
function saidAt(body: Record<string, unknown>, heard: number): number {
  const [said, sent] = ['recorded_at', 'sent_at'].map((key) => Date.parse(textField(body, key)));
  return sent >= said ? heard - (sent - said) : said || heard;
}

const take = (kind: Sign['kind']) => async (call: Call) => {
  const trip = ownTrip(call);
  const body = await jsonBody(call);
  const key = textField(body, 'client_key');
  if (!key) throw new Refusal(422, 'An event needs a key');
  const backend = call.get('backend');
  const watching = watchingOf(backend);
  const heard = backend.now();
  const said = saidAt(body, heard);
  const named = body.ends_sos === false ? [] : body.ends_sos;
  const told = { kind, said, heard, ends: Array.isArray(named) ? named.map(String) : undefined };
  const sign: Sign = {
    client_key: key,
    kind,
    latitude: degrees(body.latitude, 90),
    longitude: degrees(body.longitude, 180),
    accuracy: typeof body.accuracy === 'number' ? body.accuracy : null,
    day: dayOf(call, trip, body.day_index, Math.min(said, heard)),
    recorded_at: new Date(signTime(told, watching.signs(trip.id))).toISOString(),
    said_at: said,
    heard_at: heard,
    ends: told.ends,
  };
  const isNew = watching.add(trip.id, sign);
  const watchers = isNew ? alert(call, trip, sign) : watching.watchers(trip.id).length;
  return call.json({ success: true, duplicate: !isNew, watchers });
};

signRoutes.post(`${ONE}/check_in`, take('check_in'));
signRoutes.post(`${ONE}/sos`, take('sos'));
