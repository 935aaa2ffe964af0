import type { CruiseSearchForm } from '@/records/cruiseSailing';

import { liveRegionCodes } from './cruiseRegions';

/**
 * What the backend is asked for live prices. Null for a form that can't be searched with: a date is
 * missing, or none of its regions has live prices.
 */
function cruiseSearchQuery(form: CruiseSearchForm): [string, string][] | null {
  const { start_date, end_date, min_duration, max_duration, selected_destinations } = form;
  const codes = liveRegionCodes(selected_destinations);
  if (!start_date || !end_date || !codes) return null;
  const nights = { min_nights: parseInt(min_duration, 10), max_nights: parseInt(max_duration, 10) };
  return [
    ['start_date', start_date],
    ['end_date', end_date],
    ...Object.entries(nights).flatMap(([name, count]): [string, string][] =>
      Number.isNaN(count) ? [] : [[name, String(count)]],
    ),
    ...codes.map((code): [string, string] => ['destination_codes[]', code]),
  ];
}

/** With `retry` the backend gathers the prices anew. */
export function cruiseSearchPath(form: CruiseSearchForm, retry = false): string | null {
  const query = cruiseSearchQuery(form);
  if (!query) return null;
  return `/cruise_sailings?${new URLSearchParams([...query, ...(retry ? [['retry', '1']] : [])])}`;
}
