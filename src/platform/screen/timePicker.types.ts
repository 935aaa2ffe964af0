interface TimeQuestion {
  /** Where the picker begins, counted from midnight. */
  minutes: number;
  title: string;
  ok: string;
  cancel: string;
}

/** Answers plain minutes after midnight, whatever the zone, or null when nothing was chosen. */
export type PickTime = (question: TimeQuestion) => Promise<number | null>;
