import { encodePart } from '../client/path';

import type { NotificationPayload } from './notificationPayload';

type Route = (data: NotificationPayload) => string | null;
type Value = NotificationPayload[keyof NotificationPayload];

const MY_TRIPS = '/(tabs)/my-trips';
const PRICES = '/search/price-tracking';

/** Null without a value. Each value stays one part of the address. */
const to = (start: string, value: Value, end = ''): string | null =>
  value ? `${start}${encodePart(value)}${end}` : null;

/** The Plan tab with a request in its field. */
export function planRoute(query: unknown): string {
  const request = typeof query === 'string' ? query.trim() : '';
  return to('/(tabs)/plan?query=', request) ?? '/(tabs)/plan';
}

const price: Route = (data) =>
  to(`${PRICES}/`, data.price_tracking_id || data.flight_tracking_id || data.hotel_tracking_id) ??
  PRICES;

const routes = {
  my_trips: () => MY_TRIPS,
  profile: () => '/(tabs)/profile',
  plan: ({ query }) => planRoute(query),
  price_comparison: (data) => to(`${PRICES}/compare?key=`, data.comparison_key) ?? price(data),
  flight_tracking: price,
  hotel_tracking: price,
  cruise_tracking: price,
  price_tracking_list: () => PRICES,
  watch: (data) => to('/watch/', data.watch_token),
  trip_detail: (data) => to('/trip/', data.trip_id),
  user_trip: (data) => to('/user-trip/', data.user_trip_preference_id) ?? MY_TRIPS,
  user_trip_edit: (data) => to('/user-trip/', data.user_trip_preference_id, '/preview') ?? MY_TRIPS,
  trip_summary: (data) => to('/user-trip/', data.user_trip_preference_id, '/generate-summary'),
  destination: (data) => to('/destination/', data.share_token),
  agency: (data) =>
    to('/agencies/', data.agency_slug, to('?package=', data.package_id) ?? undefined),
  agency_conversation: (data) => to('/agency-messages/', data.conversation_id),
  agency_review: (data) => to('/agency-review/', data.user_trip_preference_id),
} satisfies Record<string, Route>;

/** What an entry of the inbox opens, or null. */
export function inboxRoute(data: NotificationPayload): string | null {
  const screen = String(data.screen);
  return Object.hasOwn(routes, screen) ? routes[screen as keyof typeof routes](data) : null;
}

/** The day whose photos have reached the backend. */
export function pinSyncDayRoute(data: NotificationPayload, userId?: number): string | null {
  const trip = data.user_trip_preference_id;
  const rest =
    trip && userId
      ? `?${new URLSearchParams({ tripId: String(trip), tripType: 'user_trip', userId: String(userId) })}`
      : '';
  return to('/day/', data.user_day_itinerary_id, rest);
}

/** What a tapped notification opens. It leads somewhere where an entry of the inbox need not. */
export function pushRoute(data: NotificationPayload, userId?: number): string | null {
  if (data.screen === 'user_trip' && data.type === 'pin_photos_synced')
    return pinSyncDayRoute(data, userId) ?? routes.user_trip(data);
  const route = inboxRoute(data);
  const needsScreen = data.screen === 'destination' || data.screen === 'trip_summary';
  return route ?? (needsScreen ? MY_TRIPS : null);
}
