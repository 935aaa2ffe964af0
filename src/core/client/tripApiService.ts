import { clock } from '@/platform/clock';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip, TripPlanStatus } from '@/records/trip';

import { ApiError, asRecord } from './apiError';
import type { ApiOptions, Headers } from './apiFetch';
import type { AuthErrorReport } from './authErrors';
import { readJSON } from './networkErrors';
import { apiPath } from './path';
import { sendInTime, timeoutError } from './sendInTime';

export interface TripApiSettings {
  baseUrl?: string;
  getAuthToken?: () => Promise<string | null> | string | null;
  onAuthError?: (report: AuthErrorReport) => void;
  apiKey?: string;
  platform?: string;
  appVersion?: string;
  getLocale?: () => string | null;
  getIsInChina?: () => Promise<boolean>;
}

export interface TripRequestOptions extends ApiOptions {
  /** For this call only. Null sends none, also while somebody is signed in. */
  authToken?: string | null;
}

export interface TripPlannerRequest {
  query: string;
  focus_tags?: string[];
  lat?: number | null;
  lng?: number | null;
}

/** Names a trip in the backend's three families of trips. */
export interface TripTarget {
  tripType?: string | null;
  userId?: number | null;
  tripId?: number | string | null;
  shareToken?: string | null;
}

export interface ImportAnswer {
  trip_id: number;
}

const CREATE_TRIP_MAX_RETRIES = 2;
const CREATE_TRIP_RETRY_BASE_DELAY_MS = 1000;
const POLL_MAX_CONSECUTIVE_FAILURES = 4;
const UPLOAD_TIMEOUT_MS = 300_000;
const SIGN_IN_WORDS = /sign in|sign up|log in|authentication|unauthorized|invalid token|expired/i;

/** No answer, or one that may be another a moment later. */
export function isTransientError(error: unknown): boolean {
  if (!error) return false;
  const { status } = asRecord(error) as { status?: number | null };
  return status === undefined || status === null || status >= 500 || status === 408;
}

const json = (method: string, body: unknown) => ({ method, body: JSON.stringify(body) });

/** The backend's client for trips. All that it knows of the app comes in through its settings. */
export class TripApiService {
  constructor(private readonly settings: TripApiSettings = {}) {}

  getUrl(path: string): string {
    const base = (this.settings.baseUrl ?? '').replace(/\/$/, '');
    return this.withLocale(`${base}${path.startsWith('/') ? '' : '/'}${path}`);
  }

  withLocale(address: string): string {
    const locale = this.settings.getLocale?.();
    if (!locale || /[?&]locale=/.test(address)) return address;
    return `${address}${address.includes('?') ? '&' : '?'}locale=${encodeURIComponent(locale)}`;
  }

  private async headers(own: Headers | undefined, token: string | null): Promise<Headers> {
    const { apiKey, platform, appVersion, getIsInChina } = this.settings;
    const headers: Headers = {
      'Content-Type': 'application/json',
      Accept: 'application/json',
      ...own,
    };
    if (apiKey) headers['X-Mobile-API-Key'] = apiKey;
    if (platform) headers['X-Platform'] = platform;
    if (appVersion) headers['X-App-Version'] = appVersion;
    if (token) headers.Authorization = `Bearer ${token}`;
    if (await getIsInChina?.().catch(() => false)) headers['X-User-In-China'] = 'true';
    return headers;
  }

  async request<T>(path: string, options: TripRequestOptions = {}): Promise<T> {
    const { authToken, headers: own, timeoutMs = 60_000, ...rest } = options;
    let token: string | null = null;
    const answer = await sendInTime(
      timeoutMs,
      async (signal) => {
        token =
          (authToken === undefined ? await this.settings.getAuthToken?.() : authToken) || null;
        const headers = await this.headers(own, token);
        if (signal.aborted) throw timeoutError(timeoutMs);
        return fetch(this.getUrl(path), { ...rest, headers, signal });
      },
      () => timeoutError(timeoutMs),
    );
    if (answer.ok) return readJSON<T>(answer);

    const { status } = answer;
    const data: unknown = await readJSON(answer).catch(() => null);
    const { error, requires_account } = asRecord(data);
    const message = error ? String(error) : `API Error: ${status} ${answer.statusText}`;
    if ((status === 401 && SIGN_IN_WORDS.test(message)) || (status === 403 && requires_account))
      this.settings.onAuthError?.({ status, message, data, token });
    throw Object.assign(new ApiError(message, status, data), { response: answer });
  }

  async requestWithRetry<T>(
    path: string,
    options: TripRequestOptions = {},
    { retries = CREATE_TRIP_MAX_RETRIES, baseDelayMs = CREATE_TRIP_RETRY_BASE_DELAY_MS } = {},
  ): Promise<T> {
    for (let attempt = 0; ; attempt++) {
      try {
        return await this.request<T>(path, options);
      } catch (error) {
        if (attempt >= retries || !isTransientError(error)) throw error;
        await clock.wait(baseDelayMs * 2 ** attempt);
      }
    }
  }

  createTrip({ query, focus_tags = [], lat, lng }: TripPlannerRequest): Promise<Trip> {
    const position = lat == null || lng == null ? {} : { lat, lng };
    return this.requestWithRetry('/trips', json('POST', { query, focus_tags, ...position }));
  }

  getTripStatus(
    tripId: number | string,
    { userTripPreferenceId }: { userTripPreferenceId?: number | string | null } = {},
  ): Promise<TripPlanStatus> {
    const path = apiPath`/trips/${tripId}/status`;
    return this.request(
      userTripPreferenceId
        ? path + apiPath`?user_trip_preference_id=${userTripPreferenceId}`
        : path,
    );
  }

  async getTrip(
    tripId: number | string,
    { userId, tripType, shareToken }: Omit<TripTarget, 'tripId'> = {},
  ): Promise<Trip> {
    if (tripType === 'public_trip' && shareToken) {
      const answer = await this.request<Trip & { trip?: Trip; sharing?: Partial<Trip> }>(
        apiPath`/public_trips/${shareToken}`,
      );
      if (!answer.trip) return answer;
      const { sharing = {} } = answer;
      return {
        ...answer.trip,
        share_token: sharing.share_token,
        shareable_url: sharing.shareable_url,
        social_share_url: sharing.social_share_url,
        likes_count: sharing.likes_count,
        views_count: sharing.views_count,
        liked_by_current_user: sharing.liked_by_current_user,
        type: 'public_trip',
      };
    }
    if (userId) return this.request(apiPath`/users/${userId}/user_trip_preferences/${tripId}`);
    if (tripType === 'user_trip' || tripType === 'public_trip')
      throw new Error('userId is required for user_trip and public_trip types');
    return this.request(apiPath`/trips/${tripId}`);
  }

  /** `tripType` is the kind of the day's trip. */
  getDayItinerary(
    dayId: number | string,
    { tripType }: { tripType?: string | null } = {},
  ): Promise<DayItinerary> {
    const ofUser = ['user_trip', 'public_trip', 'user_day_itinerary'].includes(tripType ?? '');
    return this.request(
      ofUser ? apiPath`/user_day_itineraries/${dayId}` : apiPath`/day_itineraries/${dayId}`,
    );
  }

  /** Sets the hotel of a day's stay row. The answer holds the updated day. */
  setTonightHotel(
    dayId: number | string,
    tripDayDestinationId: number | string,
    googlePlaceId: string,
    { scope = 'stay', baseStopKey }: { scope?: string; baseStopKey?: string | null } = {},
  ): Promise<DayItinerary> {
    return this.request(
      apiPath`/user_day_itineraries/${dayId}/stops/${tripDayDestinationId}/place`,
      json('PUT', {
        google_place_id: googlePlaceId,
        scope,
        ...(baseStopKey ? { base_stop_key: baseStopKey } : {}),
      }),
    );
  }

  /** The guide texts of places of a trip; none when the trip is not fully named. */
  async getDestinationDetails(
    target: TripTarget,
    destinationIds: (number | string | null | undefined)[],
  ): Promise<DestinationDetails[]> {
    const ids = [...new Set(destinationIds.filter((id) => id != null))];
    const trip = tripPath(target);
    if (!ids.length || !trip) return [];
    const answer = await this.request<{ destinations?: DestinationDetails[] } | null>(
      trip + apiPath`/destination_details?ids=${ids.join(',')}`,
    );
    return answer?.destinations ?? [];
  }

  getFilteredDestinations<T>(target: TripTarget, focusTag: string): Promise<T> {
    const { tripType, tripId, userId } = target;
    if (tripType === 'user_trip' && !userId)
      return Promise.reject(new Error('userId is required for user_trip type'));
    const trip =
      tripType === 'user_trip' || (tripType === 'public_trip' && target.shareToken)
        ? tripPath(target)
        : apiPath`/trips/${tripId ?? ''}`;
    return this.request(trip + apiPath`/destinations/focus_tag/${focusTag}`);
  }

  /** Follows the planning of a trip until it ends; a few lost answers in a row don't matter. */
  async pollTripStatus(
    tripId: number | string,
    {
      onStatus,
      interval = 5000,
      maxConsecutiveFailures = POLL_MAX_CONSECUTIVE_FAILURES,
    }: {
      onStatus?: (status: TripPlanStatus) => void;
      interval?: number;
      maxConsecutiveFailures?: number;
    } = {},
  ): Promise<TripPlanStatus> {
    for (let failures = 0; ; await clock.wait(interval)) {
      let status: TripPlanStatus;
      try {
        status = await this.getTripStatus(tripId);
        failures = 0;
        onStatus?.(status);
      } catch (error) {
        if (!isTransientError(error) || ++failures >= maxConsecutiveFailures) throw error;
        continue;
      }
      if (status.state === 'planned') return status;
      if (status.state === 'plan_failed')
        throw Object.assign(new Error(status.failure_reason || 'Trip planning failed'), {
          error_code: status.error_code ?? null,
        });
    }
  }

  importTrip(file: {
    file_name: string;
    file_type: string;
    file_data: string;
  }): Promise<ImportAnswer> {
    return this.request('/trips/import', { ...json('POST', file), timeoutMs: UPLOAD_TIMEOUT_MS });
  }

  /** The fallback is what the phone itself could read of the page. */
  importTripFromUrl(
    url: string,
    { text, title, author }: { text?: string; title?: string; author?: string } = {},
  ): Promise<ImportAnswer> {
    return this.request(
      '/trips/import_url',
      json('POST', {
        url,
        fallback_text: text || undefined,
        fallback_title: title || undefined,
        fallback_author: author || undefined,
      }),
    );
  }

  importTripFromText(text: string): Promise<ImportAnswer> {
    return this.request('/trips/import_text', json('POST', { text }));
  }
}

function tripPath({ tripType, userId, tripId, shareToken }: TripTarget): string | null {
  if (tripType === 'public_trip' && shareToken) return apiPath`/public_trips/${shareToken}`;
  if (tripType === 'trip' && tripId) return apiPath`/trips/${tripId}`;
  if (userId && tripId) return apiPath`/users/${userId}/user_trip_preferences/${tripId}`;
  return null;
}
