import type { NotificationPayload } from './notificationPayload';
import { inboxRoute, pushRoute } from './notificationRoutes';

const MY_TRIPS = '/(tabs)/my-trips';
const PRICES = '/search/price-tracking';

// What a tapped notification opens, and what its entry in the inbox opens where that differs.
test.each<[NotificationPayload, string | null, (string | null)?]>([
  [{ screen: 'price_comparison', comparison_key: 'a b' }, `${PRICES}/compare?key=a%20b`],
  [{ screen: 'price_comparison', flight_tracking_id: 7 }, `${PRICES}/7`],
  [{ screen: 'price_comparison' }, PRICES],
  [{ screen: 'watch', watch_token: '../admin' }, '/watch/..%2Fadmin'],
  [{ screen: 'watch' }, null],
  // Cut in the middle of an emoji.
  [{ screen: 'watch', watch_token: 'ab\ud83d' }, '/watch/ab'],
  [
    { screen: 'agency', agency_slug: 'café tours', package_id: 4 },
    '/agencies/caf%C3%A9%20tours?package=4',
  ],
  [{ screen: 'agency', agency_slug: 'sun' }, '/agencies/sun'],
  [{ screen: 'plan', query: ' Kyoto in May ' }, '/(tabs)/plan?query=Kyoto%20in%20May'],
  [{ screen: 'plan' }, '/(tabs)/plan'],
  [{ screen: 'user_trip_edit', user_trip_preference_id: 9 }, '/user-trip/9/preview'],
  [{ screen: 'user_trip' }, MY_TRIPS],
  [{ screen: 'trip_summary' }, MY_TRIPS, null],
  [{ screen: 'destination' }, MY_TRIPS, null],
  [
    {
      screen: 'user_trip',
      type: 'pin_photos_synced',
      user_day_itinerary_id: 55,
      user_trip_preference_id: 9,
    },
    '/day/55?tripId=9&tripType=user_trip&userId=3',
    '/user-trip/9',
  ],
  [{ screen: 'user_trip', type: 'pin_photos_synced', user_trip_preference_id: 9 }, '/user-trip/9'],
  [{ screen: 'constructor' }, null],
])('%j', (data, tapped, listed = tapped) => {
  expect(pushRoute(data, 3)).toBe(tapped);
  expect(inboxRoute(data)).toBe(listed);
});
