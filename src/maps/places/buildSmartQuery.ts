import type { Place } from '@/records/trip';

/** What the backend is asked for a stop: its name, and where that is when the stop says so. */
export function buildSmartQuery(stop: Place | null | undefined, tripRegion?: string): string {
  const name = (stop?.place_name || stop?.name || '').trim();
  const region = (stop?.region ?? '').trim();
  const context = (stop?.region_context || tripRegion || '').trim();
  const isOther = (text: string) => !!text && text.toLowerCase() !== name.toLowerCase();
  const where = isOther(region) ? region : isOther(context) ? context : region;
  return name && where ? `${name}, ${where}` : name;
}
