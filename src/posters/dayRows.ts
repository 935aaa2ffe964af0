import type { TripSummaryDayRoute, TripSummaryOverrides } from '../records/tripSummary';

export interface DayRow {
  /** None: a line of the legend, which nobody edits by itself. */
  day: number | null;
  label: string;
  parts: string[];
  icon: string;
}

/** The stops of a day that the traveller has kept on a poster. None: nothing was changed. */
export function keptParts(overrides: TripSummaryOverrides, day: number | null): string[] | null {
  const parts: unknown = day === null ? null : overrides.day_route_chain?.[day]?.parts;
  return Array.isArray(parts) ? (parts as string[]) : null;
}

export function dayRowsOf(
  chain: readonly TripSummaryDayRoute[] | null | undefined,
  legend: string | null | undefined,
  overrides: TripSummaryOverrides,
): DayRow[] {
  if (chain?.length) {
    return chain.map(({ day_index: day = null, short_label, parts, ...row }) => ({
      day,
      label: short_label ?? '',
      parts: keptParts(overrides, day) ?? parts ?? [],
      icon: row.transportation_mode_icon ?? '',
    }));
  }
  return (overrides.day_legend_label || legend || '')
    .split(/[•\n]/)
    .map((text) => text.trim())
    .filter(Boolean)
    .map((text) => ({ day: null, label: '', parts: [text], icon: '' }));
}
