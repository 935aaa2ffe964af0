/** What the backend works out about a planned trip. Absent fields and null mean the same. */

type Status = 'pending' | 'completed' | 'failed' | 'not_available';

export interface CostRange {
  low?: number | null;
  high?: number | null;
}

export interface CostEstimate {
  status?: Status | (string & {});
  currency?: string | null;
  per_person_low?: number | null;
  per_person_high?: number | null;
  total_low?: number | null;
  total_high?: number | null;
  /** Older estimates name their totals so. */
  total_cost_low?: number | null;
  total_cost_high?: number | null;
  travelers?: { adults?: number | string | null; children?: number | string | null } | null;
  /** The amounts were converted from `original_currency`. */
  converted?: boolean;
  original_currency?: string | null;
  /** HTML. */
  reason?: string | null;
  breakdown?: { [part: string]: CostRange | null } | null;
}

export interface TrendPoint {
  /** A month as "YYYY-MM", or any other text. */
  label?: string | number | null;
  value?: number | string | null;
}

export interface SafetyAlert {
  status?: Status | (string & {});
  /** ISO 8601. */
  generated_at?: string | null;
  /** "low", "moderate", "elevated" or "high". */
  crime_level?: string | null;
  disease_level?: string | null;
  summary?: string | null;
  crime_trend?: TrendPoint[] | null;
  disease_trend?: TrendPoint[] | null;
  alerts?: { title?: string | null; detail?: string | null; severity?: string | null }[] | null;
  /** HTML with a list, or a tip a line. */
  tips?: string | null;
  sources?: { title?: string | null; url?: string | null }[] | null;
}
