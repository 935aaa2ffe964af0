export interface Position {
  latitude: number;
  longitude: number;
  accuracy: number | null;
  /** Metres a second, where the phone says so. */
  speed?: number | null;
  /** The direction of travel: 0 is north. Negative or missing where the phone doesn't know. */
  course?: number | null;
  timestamp: number;
}

/** What the phone calls a position. */
interface PlaceNames {
  city?: string | null;
  region?: string | null;
  country?: string | null;
  isoCountryCode?: string | null;
}

/** Every call settles, also without a permission and without a fix. */
export interface Location {
  permission(): Promise<'granted' | 'denied' | 'undetermined'>;
  askPermission(): Promise<boolean>;
  current(options?: { high?: boolean; timeoutMs?: number }): Promise<Position | null>;
  lastKnown(maxAgeMs?: number): Promise<Position | null>;
  watch(
    options: { everyMs: number; everyMetres: number; high?: boolean },
    listener: (position: Position) => void,
  ): Promise<() => void>;
  /** Null where the phone has no names for positions. May fail. */
  placeAt(position: { latitude: number; longitude: number }): Promise<PlaceNames | null>;
  watchHeading(listener: (degrees: number) => void): Promise<() => void>;
}
