import type { IconName } from '@/core/ui/Icon';
import type { Position } from '@/trips/facts/position';

export type LocationFormat =
  'decimal' | 'dms' | 'plus_code' | 'geo_uri' | 'google_link' | 'whatsapp' | 'apple_link';

export interface FoundLocation extends Position {
  ok: true;
  format: LocationFormat;
  /** What the text calls the place. */
  name: string | null;
}

/** Why a text gives no point: each has a sentence that helps the traveller on. */
type UnreadReason = 'unrecognized' | 'out_of_range' | 'needs_reference';

export type LocationParseResult =
  | FoundLocation
  | { ok: false; reason: 'empty' | UnreadReason }
  /** Only the backend can tell where this link leads. */
  | { ok: false; reason: 'short_link'; url: string; name?: string };

export type PastedLocationResult =
  | { kind: 'empty' | 'resolving' }
  | ({ kind: 'ok'; name: string | null } & Position)
  | { kind: 'error'; reason: UnreadReason | 'short_link_offline' | 'short_link_failed' };

export interface PositionFix extends Position {
  /** Metres. */
  accuracy: number | null;
}

export type FixStatus = 'idle' | 'locating' | 'ok' | 'timeout' | 'denied';

/** The point of a place form. */
export interface ChosenPoint extends Position {
  /** Whole metres, for a fix of the phone's. */
  accuracy_m: number | null;
  source: 'pin' | 'gps' | 'paste';
  /** How the point was chosen, for the words beside it. "current" is where a moved stop is now. */
  origin: 'gps' | 'current' | 'paste' | 'long_press';
}

/** An entry of the list under the place field, as place services answer it. */
export interface PlaceSuggestion {
  placePrediction: {
    placeId?: string;
    /** "places/" and the id. */
    place?: string;
    text?: { text: string };
    structuredFormat?: { mainText?: { text: string }; secondaryText?: { text: string } };
  };
  /** Where the place is, when the suggestion already says so. */
  position?: Position;
}

/** What a traveller chose in the place field. Without a position when nobody could tell it. */
export interface PickedPlace extends Partial<Position> {
  text: string;
  /** "current_location" for where the phone is. */
  placeId: string;
  /** Region or address. */
  secondaryText?: string;
}

export type PlaceSearchType =
  | 'all'
  | 'cities'
  | 'airports'
  | 'flights'
  | 'restaurants'
  | 'hotels'
  | 'attractions'
  | 'establishments'
  | 'destinations';

/** What stands in a place field: a place chosen from its list, or words that came from elsewhere. */
export type FieldPlace = (
  PickedPlace | ({ text: string; placeId?: undefined } & Partial<Position>)
) & {
  /** It was picked, and its position is being looked up. */
  isLocating?: boolean;
};

export interface PlaceFieldProps {
  label: string;
  /** Where the surroundings already say what the field is for. */
  labelHidden?: boolean;
  value: FieldPlace;
  /**
   * An edit hands over its text alone, so that no old position outlives it. So does a pick at first;
   * the whole place follows when its position is looked up, unless the traveller has gone on.
   */
  onChange: (place: FieldPlace) => void;
  types?: PlaceSearchType;
  placeholder?: string;
  icon?: IconName;
  disabled?: boolean;
  /** Offers the phone's own position while the field is empty. */
  allowsCurrentLocation?: boolean;
  /** Off where nobody asks where the place is. */
  needsPosition?: boolean;
  /** Places near here come first. */
  near?: Position | null;
  /** Searches what the field begins with, and picks the one place that is called so. */
  searchOnMount?: boolean;
  noResultsText?: string;
  testID?: string;
}

export interface LocationRowProps {
  point: ChosenPoint | null;
  /** Where the point lies against the day's stops. */
  nearText: string | null;
  showPickOnMap: boolean;
  onPickOnMap: () => void;
  gpsStatus: FixStatus;
  gpsFix: PositionFix | null;
  onImHere: () => void;
  onUseBestFix: () => void;
  pasteOpen: boolean;
  canClosePaste: boolean;
  onTogglePaste: () => void;
  pasteText: string;
  onChangePasteText: (text: string) => void;
  onPasteFromClipboard?: () => void;
  pasteResult: PastedLocationResult;
  autoFocusPaste?: boolean;
}
