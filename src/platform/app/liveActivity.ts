/** What the lock screen says about the way to the next stop. */
export interface LegOnLockScreen {
  tripName: string;
  origin: string;
  destination: string;
  transportMode: string;
  /** Epoch milliseconds. */
  arrivesAt: number;
  /** From 0 to 1. */
  progress: number;
  line: string;
  warning: string | null;
  alarmLine: string | null;
}

/** A card on the lock screen that goes along with the traveller. */
export interface LiveActivity {
  isSupported(): boolean;
  show(leg: LegOnLockScreen): Promise<void>;
  end(): Promise<void>;
}

// Android has none that an app can draw on.
export const liveActivity: LiveActivity = {
  isSupported: () => false,
  show: async () => undefined,
  end: async () => undefined,
};
