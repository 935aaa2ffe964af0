import type { DestinationDetails } from '@/records/destination';

const FACTS = [
  'ways_explore',
  'photo_spots',
  'history',
  'trails',
  'tips',
  'books',
  'activities',
  'food',
  'open_hours',
  'parsed_open_hours',
  'timezone',
  'website_uri',
  'phone_number',
  'price_level',
  'rating',
  'user_rating_count',
] as const satisfies (keyof DestinationDetails)[];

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

/** Whether a stored copy is worth showing in place of asking again. */
export const hasDetailTexts = (details: Details): boolean =>
  Object.values(details ?? {}).some(isText);

/** What a destination's card shows of an answer, and keeps. */
export const pickDetails = (details: DestinationDetails): DestinationDetails =>
  Object.fromEntries(
    FACTS.flatMap((fact) => (details[fact] === undefined ? [] : [[fact, details[fact]]])),
  );
