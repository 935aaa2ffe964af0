import { asRecord, refusal } from '@/core/client/apiError';
import { apiFetch, apiFetchJSON, type ApiOptions } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { NetworkTimeoutError, readJSON, withTimeout } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { fetchAddressLocation } from '@/core/location/addressLocation';
import { clock } from '@/platform/clock/clock';
import { waitAlsoAway } from '@/platform/clock/patientTimer';

import type { Fix, Traveller, WatchEvent } from './watchEvent';

const EVENT_WRITE_TIMEOUT_MS = 8000;
/** Longer than its request and the answer's body may take together. */
const EVENT_PATIENCE_MS = 20_000;
const IP_TIMEOUT_MS = 4000;
const STOP_TIMEOUT_MS = 6000;

export interface NearestStop {
  name: string;
  distance_km?: number | null;
  latitude: number;
  longitude: number;
}

/** The link with which others follow a trip. */
export interface WatchLink {
  watch_over_me_share_token?: string | null;
  watch_over_me_url?: string | null;
}

/** What was done counts, whatever stands in the answer. */
async function ask(path: string, options: ApiOptions): Promise<Record<string, unknown>> {
  const answer = await apiFetch(path, options);
  const said = await withTimeout(readJSON(answer), EVENT_WRITE_TIMEOUT_MS).catch(() => null);
  if (!answer.ok) throw refusal(answer, said);
  return asRecord(said);
}

const post = (body: object): ApiOptions => repeatable('POST', body);

/**
 * A request's own time-out stands still while another app is in front, such as the one to call for help
 * with. Over a dead connection it would never end, and nothing would be sent after it.
 */
const endingAlsoAway = <T>(sent: Promise<T>): Promise<T> =>
  Promise.race([
    sent,
    waitAlsoAway(EVENT_PATIENCE_MS).then(() => {
      throw new NetworkTimeoutError('An event was not answered', EVENT_PATIENCE_MS);
    }),
  ]);

/** Answers how many people were told, where the backend says so. */
export async function postEvent(event: WatchEvent): Promise<number | null> {
  const { kind, userId, tripId, latitude, longitude, accuracy, dayIndex } = event;
  const { recorded_at, client_key, ends } = event;
  const path =
    kind === 'sos'
      ? apiPath`/users/${userId}/user_trip_preferences/${tripId}/sos.json`
      : apiPath`/users/${userId}/user_trip_preferences/${tripId}/check_in.json`;
  const known = {
    latitude,
    longitude,
    accuracy: accuracy ?? null,
    recorded_at,
    client_key,
    ...(dayIndex != null && { day_index: dayIndex }),
  };
  const send = (body: object) =>
    endingAlsoAway(ask(path, { ...post(body), timeoutMs: EVENT_WRITE_TIMEOUT_MS }));
  // What lies between the two times is true also on a phone whose clock is wrong.
  const sent_at = new Date(clock.now()).toISOString();
  const { watchers } = await send({ ...known, sent_at, ends_sos: ends }).catch((error: unknown) => {
    // A backend that knows neither may refuse them: no call for help fails at that.
    const { status } = failureOf(error);
    if (status === 400 || status === 422) return send(known);
    throw error;
  });
  return typeof watchers === 'number' ? watchers : null;
}

/** Where the backend sees the phone's IP address, or null. */
export async function fetchIpLocation(): Promise<Fix | null> {
  const said = await fetchAddressLocation(IP_TIMEOUT_MS).catch(() => null);
  if (said?.latitude == null || said.longitude == null) return null;
  const [latitude, longitude] = [Number(said.latitude), Number(said.longitude)];
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return null;
  return { latitude, longitude, accuracy: null };
}

/** The stop of the trip that is nearest, or null. */
export async function fetchNearestStop(
  { userId, tripId }: Pick<Traveller, 'userId' | 'tripId'>,
  { latitude, longitude }: Fix,
): Promise<NearestStop | null> {
  const answer = await apiFetchJSON<{ success?: boolean; nearest_stop?: NearestStop } | null>(
    apiPath`/users/${userId}/user_trip_preferences/${tripId}/nearest_stop.json`,
    { ...post({ latitude, longitude }), timeoutMs: STOP_TIMEOUT_MS },
  ).catch(() => null);
  return (answer?.success && answer.nearest_stop) || null;
}

/** Asked again, it answers the same link. */
export async function enableWatchOverMe(userId: number, tripId: number): Promise<WatchLink> {
  const path = apiPath`/users/${userId}/user_trip_preferences/${tripId}/enable_watch_over_me.json`;
  const answer = await apiFetchJSON<WatchLink & { success?: boolean }>(path, post({}));
  if (!answer?.success) throw refusal({ status: 422, statusText: '' }, answer ?? {});
  const { watch_over_me_share_token, watch_over_me_url } = answer;
  return { watch_over_me_share_token, watch_over_me_url };
}

/** Answers whether the caller is told of the traveller's signs from now on. */
export async function setWatching(token: string, watching: boolean): Promise<boolean> {
  const path = apiPath`/watch/${token}/watchers`;
  const answer = watching
    ? await ask(path, repeatable('POST'))
    : await apiFetchJSON<{ success?: boolean; watching?: boolean } | null>(path, {
        method: 'DELETE',
      });
  if (!answer) return false;
  if (!answer.success) throw refusal({ status: 422, statusText: '' }, answer);
  return answer.watching === true;
}
