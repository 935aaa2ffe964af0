export interface Position {
  latitude: number;
  longitude: number;
  accuracy: number | null;
  /** Metres a second, where the phone says so. */
  speed?: number | null;
  timestamp: number;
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
  watchHeading(listener: (degrees: number) => void): Promise<() => void>;
}
