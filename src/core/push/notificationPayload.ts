type Field =
  | 'screen'
  | 'type'
  | 'trip_id'
  | 'user_trip_preference_id'
  | 'user_day_itinerary_id'
  | 'open_map_picker'
  | 'open_checkin'
  | 'watch_token'
  | 'share_token'
  | 'price_tracking_id'
  | 'flight_tracking_id'
  | 'hotel_tracking_id'
  | 'comparison_key'
  | 'query'
  | 'conversation_id'
  | 'agency_slug'
  | 'package_id';

/** What the backend attaches to a notification, so that it opens the right screen. */
export type NotificationPayload = Partial<Record<Field, string | number | boolean | null>>;
