import type { DestinationDetails } from '@/records/destination';

const isText = (value: unknown): boolean => typeof value === 'string' && value.trim() !== '';

type Details = DestinationDetails | null | undefined;

/** Whether there is anything to show. Opening hours count only when they are known. */
export function hasDetails(details: Details): boolean {
  const { open_hours: _text, parsed_open_hours: hours, timezone: _zone, ...facts } = details ?? {};
  return (
    hours?.has_hours === true ||
    Object.values(facts).some((value) => typeof value === 'number' || isText(value))
  );
}
