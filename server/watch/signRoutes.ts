/*
 * Receives check-ins and calls for help from a trip's owner, stores them and tells the watchers.
 * Both routes share one handler, which first settles when and on which day the sign was made. A
 * sign with a key already known is answered as a duplicate and alerts nobody, so phones may send
 * again.
 */
import { Hono } from 'hono';
import { accountsOf } from '../accounts/accounts';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField, todayOf } from '../core/caller';
import { Refusal } from '../core/refusal';
import type { TripWords } from '../planner/words/tripWords';
import { ownTrip } from '../trips/tripAccess';
import { nameFor } from '../trips/nameFor';
import type { StoredTrip } from '../trips/trips';
import { newestSign } from './callsIn';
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
  // A trip without a length has no last day, so nothing is capped.
  const last = record.no_of_days || Infinity;
  if (typeof said === 'number' && said >= 1) return Math.min(last, Math.floor(said));
  const timeZone = call.get('account')?.timeZone ?? undefined;
  const date = new Date(madeAt).toLocaleDateString('sv-SE', { timeZone });
  const start = record.from_date ?? todayOf(call);
  // For a trip of 3 days from 1 May, a sign on 4 May gives day 4, which is capped to 3. One made
  // before the start gives day 1.
  const day = Math.round((Date.parse(date) - Date.parse(start)) / DAY_MS) + 1;
  return Math.min(last, Math.max(1, day));
}

/**
 * The trip's name is passed as a function because its wording depends on the language of whoever
 * reads the notice.
 */
function alert(call: Call, trip: StoredTrip, sign: Sign): void {
  const backend = call.get('backend');
  const watchers = watchingOf(backend).watchers(trip.id);
  const name = accountsOf(backend).get(trip.owner!)?.user.full_name ?? '';
  const nameOfTrip = (words: TripWords) => nameFor(trip, words) ?? '';
  tellOfSign(backend, watchers, sign, { tripId: trip.id, name, trip: nameOfTrip });
}

/** By the backend's clock: those of phones are wrong now and then, but they measure well. */
function madeAt(body: Record<string, unknown>, now: number): number {
  const [said, sent] = ['recorded_at', 'sent_at'].map((key) => Date.parse(textField(body, key)));
  // Recorded at 10:00 and sent at 10:30 by the phone, heard of at 12:00: made at 11:30, however
  // wrong that clock is. Without a usable sending time, the phone's own time counts, but never one
  // later than now.
  return sent >= said ? now - (sent - said) : Math.min(said || now, now);
}

const take = (kind: Sign['kind']) => async (call: Call) => {
  const trip = ownTrip(call);
  const body = await jsonBody(call);
  const key = textField(body, 'client_key');
  if (!key) throw new Refusal(422, 'An event needs a key');
  const backend = call.get('backend');
  const watching = watchingOf(backend);
  const made = madeAt(body, backend.now());
  // A missing list must stay undefined: callsIn then ends all earlier calls, whereas an empty list
  // ends none.
  const { ends_sos: ends } = body;
  const sign: Sign = {
    client_key: key,
    kind,
    latitude: degrees(body.latitude, 90),
    longitude: degrees(body.longitude, 180),
    accuracy: typeof body.accuracy === 'number' ? body.accuracy : null,
    day: dayOf(call, trip, body.day_index, made),
    recorded_at: new Date(made).toISOString(),
    ends: Array.isArray(ends) ? ends.map(String) : undefined,
  };
  // Stored before the standing calls are looked up, so a check-in that ends the last of them is
  // itself told.
  const isNew = watching.add(trip.id, sign);
  // While a call for help stands, a notice of a check-in would say that all is well.
  const isTold = kind === 'sos' || newestSign(watching.signs(trip.id))?.kind === kind;
  if (isNew && isTold) alert(call, trip, sign);
  const watchers = watching.watchers(trip.id).length;
  return call.json({ success: true, duplicate: !isNew, watchers });
};

signRoutes.post(`${ONE}/check_in`, take('check_in'));
signRoutes.post(`${ONE}/sos`, take('sos'));
