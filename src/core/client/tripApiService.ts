import { clock } from '@/platform/clock/clock';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Place, Trip, TripKind, TripPlanStatus } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { stillWanted } from '../tools/leaving';
import { ApiError, asRecord } from './apiError';
import type { ApiOptions, Headers } from './apiFetch';
import { type AuthErrorReport, doubtToken } from './authErrors';
import { deviceLocaleHeaders } from './deviceLocale';
import { failureOf, isPassing } from './failure';
import { readJSON } from './networkErrors';
import { onePress } from './onePress';
import { apiPath } from './path';
import { lastPress } from './press';
import { repeatable } from './repeatable';
import { sendInTime } from './sendInTime';
import { whileWanted } from './whileWanted';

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

interface TripRequestOptions extends ApiOptions {
  /** For this call only. Null sends none, also while somebody is signed in. */
  authToken?: string | null;
}

export interface TripPlannerRequest {
  query: string;
  focus_tags?: string[];
  lat?: number | null;
  lng?: number | null;
}

/** The trip's id stands in one of two places. */
export interface ImportAnswer {
  trip_id?: number;
  trip?: { trip_id?: number };
  /** Why no trip comes of it. */
  error?: string;
}

const CREATE_TRIP_MAX_RETRIES = 2;
const CREATE_TRIP_RETRY_BASE_DELAY_MS = 1000;
const UPLOAD_TIMEOUT_MS = 300_000;
const SIGN_IN_WORDS = /sign in|sign up|log in|authentication|unauthorized|invalid token|expired/i;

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

  /** With a token of its own, a call doesn't mind who uses the phone meanwhile. */
  request<T>(path: string, options: TripRequestOptions = {}): Promise<T> {
    const ask = async () => readJSON<T>(await this.ask(path, options));
    return options.authToken === undefined ? whileWanted(ask) : ask();
  }

  /** The same for what is only to be done: any success will do, also one without a word. */
  async send(
    path: string,
    options: TripRequestOptions & { authToken: string | null },
  ): Promise<void> {
    await this.ask(path, options);
  }

  private async ask(path: string, options: TripRequestOptions): Promise<Response> {
    const { authToken, headers: own, timeoutMs = 60_000, ...rest } = options;
    const pressedAt = lastPress();
    let token: string | null = null;
    const answer = await sendInTime(timeoutMs, async () => {
      token = (authToken === undefined ? await this.settings.getAuthToken?.() : authToken) || null;
      return [this.getUrl(path), { ...rest, headers: await this.headers(own, token) }];
    });
    if (answer.ok) return answer;

    const { status } = answer;
    const data: unknown = await readJSON(answer).catch(() => null);
    const { error, requires_account } = asRecord(data);
    const message = error ? String(error) : `API Error: ${status} ${answer.statusText}`;
    if ((status === 401 && SIGN_IN_WORDS.test(message)) || (status !== 401 && requires_account))
      this.settings.onAuthError?.({ status, message, data, token, pressedAt });
    // Its words may be in any language, or missing.
    else if (status === 401 && token) doubtToken(token);
    throw Object.assign(new ApiError(message, status, data), { response: answer });
  }

  async requestWithRetry<T>(
    path: string,
    options: TripRequestOptions = {},
    { retries = CREATE_TRIP_MAX_RETRIES, baseDelayMs = CREATE_TRIP_RETRY_BASE_DELAY_MS } = {},
  ): Promise<T> {
    const isWanted = stillWanted();
    for (let attempt = 0; ; attempt++) {
      try {
        return await this.request<T>(path, options);
      } catch (error) {
        if (attempt >= retries || !isPassing(failureOf(error))) throw error;
        await clock.wait(baseDelayMs * 2 ** attempt);
        if (!isWanted()) throw error;
      }
    }
  }

  createTrip({ query, focus_tags = [], lat, lng }: TripPlannerRequest): Promise<Trip> {
    const position = lat == null || lng == null ? {} : { lat, lng };
    return onePress('/trips', { query, focus_tags }, (client_key) =>
      this.requestWithRetry('/trips', {
        ...repeatable('POST', { query, focus_tags, ...position, client_key }),
        headers: deviceLocaleHeaders(),
      }),
    );
  }

  async getTripStatus(
    tripId: number | string,
    { userTripPreferenceId }: { userTripPreferenceId?: number | string | null } = {},
  ): Promise<TripPlanStatus> {
    const path = apiPath`/trips/${tripId}/status`;
    const status = await this.request<TripPlanStatus>(
      userTripPreferenceId
        ? path + apiPath`?user_trip_preference_id=${userTripPreferenceId}`
        : path,
    );
    const { user_trip_preference: copy } = status;
    // It may not say so itself, and its id means another trip among the planned ones.
    return copy ? { ...status, user_trip_preference: { ...copy, type: 'user_trip' } } : status;
  }

  async getTrip(address: TripAddress): Promise<Trip> {
    const path = pathOf(address);
    if (!path) throw new Error('userId is required for user_trip and public_trip types');
    if (address.type === 'public_trip' && address.shareToken) {
      const answer = await this.request<Trip & { trip?: Trip; sharing?: Partial<Trip> | null }>(
        path,
      );
      if (!answer.trip) return answer;
      const sharing = answer.sharing ?? {};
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
    return this.request(path);
  }

  /** The same id means another day in a planned trip than in one that a traveller keeps. */
  getDayItinerary(dayId: number | string, ofTrip: TripKind): Promise<DayItinerary> {
    return this.request(
      ofTrip === 'trip'
        ? apiPath`/day_itineraries/${dayId}`
        : apiPath`/user_day_itineraries/${dayId}`,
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
      repeatable('PUT', {
        google_place_id: googlePlaceId,
        scope,
        ...(baseStopKey ? { base_stop_key: baseStopKey } : {}),
      }),
    );
  }

  /** The guide texts and pictures of places of a trip; none when the trip is not fully named. */
  async getDestinationDetails(
    address: TripAddress,
    destinationIds: (number | string | null | undefined)[],
  ): Promise<PlaceDetails[]> {
    const ids = [...new Set(destinationIds.filter((id) => id != null))];
    const trip = pathOf(address);
    if (!ids.length || !trip) return [];
    const answer = await this.request<{ destinations?: PlaceDetails[] } | null>(
      trip + apiPath`/destination_details?ids=${ids.join(',')}`,
    );
    return answer?.destinations ?? [];
  }

  getFilteredDestinations<T>(address: TripAddress, focusTag: string): Promise<T> {
    const { type, id, userId, shareToken } = address;
    if (type === 'user_trip' && !userId)
      return Promise.reject(new Error('userId is required for user_trip type'));
    const trip =
      type === 'user_trip' || (type === 'public_trip' && shareToken)
        ? pathOf(address)
        : apiPath`/trips/${id ?? ''}`;
    return this.request(trip + apiPath`/destinations/focus_tag/${focusTag}`);
  }

  importTrip(file: {
    file_name?: string;
    file_type: string;
    file_data: string;
    client_key: string;
  }): Promise<ImportAnswer> {
    return this.request('/trips/import', {
      ...repeatable('POST', file),
      timeoutMs: UPLOAD_TIMEOUT_MS,
    });
  }

  /** The fallback is what the phone itself could read of the page. */
  importTripFromUrl(
    url: string,
    { text, title, author }: { text?: string; title?: string; author?: string } = {},
  ): Promise<ImportAnswer> {
    return onePress('/trips/import_url', url, (client_key) =>
      this.request(
        '/trips/import_url',
        repeatable('POST', {
          url,
          fallback_text: text || undefined,
          fallback_title: title || undefined,
          fallback_author: author || undefined,
          client_key,
        }),
      ),
    );
  }

  importTripFromText(text: string): Promise<ImportAnswer> {
    return onePress('/trips/import_text', text, (client_key) =>
      this.request('/trips/import_text', {
        ...repeatable('POST', { text, client_key }),
        headers: deviceLocaleHeaders(),
      }),
    );
  }
}

type PlaceDetails = DestinationDetails & Pick<Place, 'id' | 'photos_with_attribution'>;

/** A plain trip is asked for at its own address: at a user's its id means another trip. */
function pathOf({ id, type, userId, shareToken }: TripAddress): string | null {
  if (type === 'public_trip' && shareToken) return apiPath`/public_trips/${shareToken}`;
  if (type === 'trip' && id) return apiPath`/trips/${id}`;
  if (userId && id) return apiPath`/users/${userId}/user_trip_preferences/${id}`;
  return null;
}
