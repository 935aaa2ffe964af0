/** What a traveller can ask for in words. */
export type VoiceCommandType =
  | 'PlanTrip'
  | 'ModifyTrip'
  | 'DestinationAudioGuide'
  | 'NavigateToUserTripPreferenceOverview'
  | 'NavigateToDestination'
  | 'DirectionsToDestination'
  | 'NavigateToUserDayItinerary'
  | 'WhereAreWeGoing'
  | 'AnswerQuestion'
  | 'SearchHotels'
  | 'SearchActivities'
  | 'SearchFlights'
  | 'SearchRestaurants'
  | 'LiveTranslate'
  | 'DownloadTripOffline'
  | 'DownloadAssistant'
  | 'ShowDownloads';

/** What was asked for: `destination`, `region`, `query`, `day_reference`, … as the backend names them. */
export type CommandArgs = Record<string, unknown>;

/** A request as it was understood, by the backend or on the phone. */
export interface CommandMatch {
  command: VoiceCommandType;
  args: CommandArgs;
  /** 0 to 1. */
  confidence?: number;
  /** The request as said: the phone's name for it, then the backend's. */
  originalText?: string;
  original_text?: string;
  comingSoon?: boolean;
  /** "I want to go to …": to a sight, or on a trip. Only who knows the name can tell. */
  isWish?: boolean;
  /** Something may be wrong, and whom to call stands below the answer. */
  mayNeedHelp?: boolean;
}

/** A trip that the request may have meant. */
export interface VoiceTripOption {
  id: string;
  name?: string;
  region?: string;
  no_of_days?: number;
  updated_at?: string;
  /** Of a trip saved on the phone: its id, and the path that opens what was asked for. */
  trip_id?: string;
  offline_path?: string;
}

/** A place that the request may have meant. */
export interface VoiceDestinationOption {
  id?: string | number;
  stop_key?: string;
  stop_kind?: string;
  share_token?: string;
  name: string;
  region?: string;
  editorial_summary?: string;
  photo_url?: string;
  audio_guide_text?: string;
  latitude?: number;
  longitude?: number;
  confidence?: number;
  user_day_itinerary_id?: string | number;
  trip_id?: string;
  user_id?: string;
  /** Of a place in a trip saved on the phone: the path that opens it. */
  offline_path?: string;
}
