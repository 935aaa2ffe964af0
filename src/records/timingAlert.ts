/** A stop that doesn't fit its day, as the backend has found. */
export interface TimingAlert {
  /** The `day_index` of the day. */
  day?: number | string | null;
  destination_id?: number | null;
  destination_name?: string | null;
  issue?:
    | 'closed_on_day'
    | 'arrives_after_closing'
    | 'arrives_before_opening'
    | 'insufficient_time'
    /** Made by the app of a `DateFitAlert`. */
    | 'date_fit'
    /** Found by the app: the order of the day leaves no time for what is booked or written. */
    | 'missed_hour'
    | (string & {});
  severity?: string | null;
  /** Of a `DateFitAlert`. */
  kind?: string | null;
  reason?: string | null;
  /** Of a closed place: it is certain. */
  verified?: boolean;
  /** "9:30" */
  arrival?: string | null;
  opens?: string | null;
  /** Of a missed hour: which. */
  hour?: string;
  closes?: string | null;
  /** An English sentence, which may tell the times that the fields above lack. */
  details?: string | null;
  fix?: { kind?: 'move' | 'reorder' | (string & {}); day?: number | null } | null;
}

/** Something about the dates of a trip that doesn't suit one of its days. */
export interface DateFitAlert {
  day?: number | string | null;
  reason?: string | null;
  severity?: 'blocker' | (string & {}) | null;
  kind?: string | null;
  source?: string | null;
  place?: string | null;
  date?: string | null;
}
