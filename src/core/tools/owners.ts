/**
 * Whose everything is that the app keeps on the phone: the one place that says so, and so what goes
 * with whom. What isn't here can't be stored.
 */
export type Owner =
  /** Stays, whoever uses the phone. */
  | 'phone'
  /** Goes when its account signs out, or when somebody else signs in. */
  | 'account'
  /**
   * Says by itself whose each part is, which others neither see nor send. It waits for its account
   * while that is away, and goes when it signs out.
   */
  | 'marked'
  /** Of one trip each, named after its id or its key: goes with the trip, or with all trips. */
  | 'trip'
  /** Of several trips together: the room that keeps it takes out what a deleted trip has there. */
  | 'trips';

/** One value each. */
export const VALUES = {
  '@agency_departure_claim_done': 'phone',
  '@agency_departure_usage_queue': 'phone',
  affiliate_config_v2: 'phone',
  ai_model_download_resumable: 'phone',
  ai_model_state: 'phone',
  answered_notices: 'phone',
  assistant_auto_download_last_attempt: 'phone',
  assistant_auto_download_wifi: 'phone',
  assistant_wifi_queue_v1: 'phone',
  '@atAttractionDisabled': 'phone',
  audio_command_language: 'phone',
  /** Kept by the browser's stand-in for the map engine, which deletes its maps one by one. */
  browser_map_packs: 'phone',
  group_translate_traveler_language: 'phone',
  layout_direction_reload_attempt: 'phone',
  my_trips_folded_sections: 'phone',
  /** Whose the things of this table are. */
  offline_data_owner: 'phone',
  offline_store_cleanup_v1: 'phone',
  /** The backend says whether they were paid. They wait for their account, also when that has signed out. */
  open_payments: 'phone',
  paddle_ocr_models_v1: 'phone',
  /** Planned before anybody signed in, for whoever does. */
  pending_anonymous_trip_v1: 'phone',
  preferred_map_app: 'phone',
  speech_models_paused_v1: 'phone',
  speech_models_v1: 'phone',
  speech_system_packs_v1: 'phone',
  translation_pref_live_other: 'phone',
  translation_pref_live_user: 'phone',
  translation_pref_picture_source: 'phone',
  translation_pref_picture_target: 'phone',
  trip_readiness_reminders_enabled: 'phone',
  /** They wait for their account, also when that has signed out. */
  trip_videos_waiting: 'phone',
  tts_voice_preferences: 'phone',
  user_is_in_china_v3: 'phone',
  voice_command_reply_muted: 'phone',
  volume_boost_settings: 'phone',
  /** What watchers are to hear waits for its account, also when that has signed out. */
  '@watch_over_me_event_queue': 'phone',
  '@watch_over_me_sos_queue': 'phone',
  '@whatToDoAnchorBuild': 'phone',
  '@whatToDoDisabled': 'phone',
  '@whatToDoFirstSeen': 'phone',
  '@whatToDoLastShown': 'phone',

  '@atAttractionLastShownByDest': 'account',
  /** The conversation, in the traveller's own words. */
  audio_command_history: 'account',
  featured_trips_cache: 'account',
  group_translate_nickname: 'account',
  /** Its traveller leaves as soon as all is sent. */
  leaves_once_sent: 'account',
  /** With the code of the last group that was guided. */
  group_translate_used_joins: 'account',
  my_trips_covers: 'account',
  my_trips_listed: 'account',
  /** By older versions of the app. */
  offline_trips_cache: 'account',
  /** What is typed on the Plan tab. */
  plan_request: 'account',
  post_plan_seen_runs_v1: 'account',
  price_watches: 'account',
  trip_readiness_cache_v1: 'account',
  trip_readiness_dismissed_checks_v1: 'account',
  trip_readiness_notices_v1: 'account',
  /** The name under a traveller's posters. */
  'trip_summary.signature.cache.v1': 'account',
  trips_in_planning_v1: 'account',
  /** The keys of what was asked for and not answered. */
  unanswered_presses: 'account',
  voice_downloads_v1: 'account',
  voice_planned_trips_v1: 'account',

  '@custom_place_queue': 'marked',
  '@day_map_pin_delete_queue': 'marked',
  '@day_map_pin_photo_dismiss_queue': 'marked',
  '@day_map_pin_photo_queue': 'marked',
  '@day_map_pin_queue': 'marked',
  '@trip_expense_queue': 'marked',
  '@trip_facts_queue': 'marked',

  'departure:fired_alerts': 'trips',
  'departure:schedule': 'trips',
  'live_activity:active_leg': 'trips',
  offline_image_cache_metadata: 'trips',
  offline_map_packs_index: 'trips',
  offline_road_graphs_index: 'trips',
  trip_download_journal_v1: 'trips',
} as const satisfies Record<string, Owner>;

/** Many values each, whose keys begin like this and go on with a name. */
export const FAMILIES = {
  '@agency_departure_opened:': 'phone',
  '@agency_departure_trip:': 'phone',
  'offline_map_style:': 'phone',
  tutorial_seen_v1_: 'phone',

  /** Under the number of the day. */
  '@day_animation_selected_map_': 'account',
  'bookings:': 'account',
  'destination_cache:': 'account',
  'destination_details:': 'account',
  'nav_route:': 'account',
  /** By older versions of the app. */
  'styled_avatars_cache:': 'account',
  /** What was said and photographed to be translated: the next person on this phone never sees it. */
  'translation_history_live:': 'account',
  'translation_history_picture:': 'account',
  /** Which papers lie on the phone. */
  trip_documents_local_v1_: 'account',
  /** What was paid, which only its traveller sees. */
  trip_expenses_seen_v1_: 'account',
  /** By older versions of the app. */
  'trip_style_cache:': 'account',

  ai_consent_accepted_: 'marked',

  '@trip_animation_selected_map_': 'trip',
  'day_alarm_settings:': 'trip',
  'day_alarms_delivered:': 'trip',
  /** How many people heard of its traveller's last sign. */
  'last_watchers:': 'trip',
  'offline_bundle:': 'trip',
  /** By older versions of the app. */
  'offline_map_pack:': 'trip',
  /** Which calls for help of a trip stand, as far as the phone knows. */
  'open_sos:': 'trip',
  pending_modifications_: 'trip',
  'port_alarms_off:': 'trip',
  /** What travellers wrote on their posters. */
  'poster_texts:': 'trip',
  sent_modifications_: 'trip',
  timing_alert_kept_: 'trip',
  typed_modifications_: 'trip',
  waiting_modifications_: 'trip',

  /** Under the number of the day. */
  'day_map_pins:': 'trips',
  /** The lines of routes serve a trip and its public link together. */
  'cached_segments:': 'trips',
  'normalized_directions:': 'trips',
  'offline_directions:': 'trips',
  /** Under the traveller and the trip. */
  offline_mode_: 'trips',
} as const satisfies Record<string, Owner>;

/** Folders of files. The phone may empty those in `cache` whenever it is short of room. */
export const FOLDERS = {
  /** What was recorded, shared or half loaded. Each start of the app clears it away. */
  cache: 'phone',
  'documents/ai_models': 'phone',
  'documents/asr_models': 'phone',
  'documents/ocr_models': 'phone',
  /** Recorded films until the backend has them. */
  'documents/trip_videos': 'phone',
  'documents/tts_voices': 'phone',

  /** By older versions of the app. */
  'cache/styled_map_images': 'account',
  /** Photos that were translated, papers among them. */
  'documents/translation-images': 'account',
  /** Copies of passports, visas and tickets. */
  'documents/trip-documents': 'account',

  /** Pictures that wait to be sent, and those of the days' pins. */
  'documents/pin_photos': 'marked',

  'cache/offline_images': 'trips',
  'documents/offline_images': 'trips',
  'documents/offline_road_graphs': 'trips',
  'documents/offline_trips': 'trips',
} as const satisfies Record<'cache' | `${'cache' | 'documents'}/${string}`, Owner>;

/** Secrets, which the phone keeps encrypted. */
export const SECRETS = {
  /** With which this phone returns to its guest account. */
  guest_id: 'phone',
  guest_secret: 'phone',
  /** Who is signing out. It goes once that is done. */
  leaver: 'phone',
  /** With which the videos that wait are handed over. */
  trip_video_sessions: 'phone',
  auth_token: 'account',
  group_translate_hotspot_credentials: 'account',
  group_translate_last_hosted_group: 'account',
  group_translate_recent_groups: 'account',
  user_data: 'account',
} as const satisfies Record<string, Owner>;

export type ValueKey = keyof typeof VALUES;
export type FamilyKey = keyof typeof FAMILIES;
export type FolderName = keyof typeof FOLDERS;
export type SecretName = keyof typeof SECRETS;
