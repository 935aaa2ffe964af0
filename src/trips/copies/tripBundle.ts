import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Photo, Trip, TripStop } from '@/records/trip';
import type { PlaceForecast } from '@/records/weather';

import { destinationIdOf } from '../facts/stopKey';

export interface StyledAvatar {
  id?: number | string;
  style?: string;
  status?: string;
  image_url?: string | null;
}

export interface DayWeather {
  arrival: PlaceForecast;
  departure: PlaceForecast | null;
}

/** The weather at the time of saving, for the days that were near. */
export interface TripWeatherData {
  days: Partial<Record<'today' | 'tomorrow' | 'upcoming', DayWeather>>;
  fetchedAt: string;
  tripFromDate: string;
}

/** What a saved trip may have come without, for want of a network. */
export type CopyPart = 'days' | 'papers' | 'places' | 'photos' | 'map' | 'streets';

/** Ids of what could not be fetched as it is now: the next update asks for it again. */
export interface StaleParts {
  days: number[];
  details: number[];
}

interface BundleFacts {
  /** Keeps its own copies of the days, and fields that nobody here reads. */
  trip: Trip;
  styledAvatars?: (StyledAvatar & { original_url: string })[];
  weatherData?: TripWeatherData;
  stale?: StaleParts;
  lacks?: CopyPart[];
  /** It was saved where that may cost something, and may be completed there. */
  overMobile?: boolean;
  /** The language of its texts. */
  locale?: string;
  /** As of when its days are, where they have changed since all else was saved. */
  planUpdatedAt?: string | null;
  /** Days were changed on this phone, and nobody else's changes have been heard of since. */
  isEdited?: boolean;
  /** Up to when all that has changed since it was saved was changed on this phone. */
  knownUpdatedAt?: string | null;
  downloadedAt: number;
  expiresAt: number;
  /** The newer of two stored copies has the higher one. */
  version: number;
}

/** A saved trip as it is stored. */
export interface StoredBundle extends BundleFacts {
  dayItineraries: [dayIndex: number, day: DayItinerary][];
  destinations: [destinationId: number, stop: TripStop][];
  destinationDetails: [destinationId: number, details: DestinationDetails][];
  imagePathMap: [address: string, localPath: string][];
}

/** A saved trip as it is read. */
export interface OfflineTripBundle extends BundleFacts {
  dayItineraries: Map<number, DayItinerary>;
  destinations: Map<number, TripStop>;
  destinationDetails: Map<number, DestinationDetails>;
  imagePathMap: Map<string, string>;
}

export interface TripExtras {
  details?: Map<number, DestinationDetails>;
  /** Local files by the address of the picture. */
  images?: Map<string, string>;
  styledAvatars?: StyledAvatar[];
  weather?: TripWeatherData | null;
  /**
   * Ids of days that were taken from the saved copy. They are saved as they stand there by then:
   * the traveller may have changed them while the rest was downloaded.
   */
  reusedDays?: ReadonlySet<number>;
  stale?: StaleParts;
  lacks?: CopyPart[];
  overMobile?: boolean;
  locale?: string;
}

const THIRTY_DAYS = 30 * 86_400_000;

/** Every stop of a day, with the places where it starts and ends. */
export const placesOfDay = (day: DayItinerary): TripStop[] =>
  [...(day.destinations ?? []), day.location_to_start, day.location_for_sleep].filter(
    (place): place is TripStop => !!place && typeof place === 'object',
  );

function putPictureFiles(trip: Trip, images: Map<string, string>): void {
  const local = <T extends string | null | undefined>(address: T) =>
    (address && images.get(address)) || address;
  for (const field of ['styled_avatar_url', 'styled_map_url', 'static_map_url'] as const)
    if (trip[field]) trip[field] = local(trip[field]);
  for (const poster of trip.trip_summary_images ?? []) {
    poster.original_url ||= poster.image_url;
    if (poster.image_url) poster.image_url = local(poster.image_url);
    if (poster.thumbnail_url) poster.thumbnail_url = local(poster.thumbnail_url);
  }
}

/** Changes the records that it is given. */
export function makeBundle(
  trip: Trip,
  days: DayItinerary[],
  extras: TripExtras,
  now: number,
): StoredBundle {
  const { details, images, styledAvatars, weather } = extras;
  const { stale, lacks, overMobile, locale } = extras;
  if (images) putPictureFiles(trip, images);

  const destinations = new Map<number, TripStop>();
  for (const place of days.flatMap(placesOfDay)) {
    const id = destinationIdOf(place);
    if (id === null) continue;
    if (images)
      place.photos_with_attribution?.forEach((photo: Photo) => {
        photo.localPath = images.get(photo.url);
      });
    destinations.set(id, place);
  }
  return {
    trip,
    dayItineraries: [...new Map(days.map((day) => [day.day_index as number, day]))],
    destinations: [...destinations],
    destinationDetails: [...(details ?? [])],
    imagePathMap: [...(images ?? [])],
    ...(styledAvatars?.length && {
      styledAvatars: styledAvatars.flatMap(({ id, style, status, image_url }) =>
        status === 'completed' && image_url
          ? {
              id,
              style,
              status,
              image_url: images?.get(image_url) ?? image_url,
              original_url: image_url,
            }
          : [],
      ),
    }),
    ...(weather && { weatherData: weather }),
    stale,
    lacks,
    overMobile,
    locale,
    downloadedAt: now,
    expiresAt: now + THIRTY_DAYS,
    version: now,
  };
}

const isChangedSince = ({ trip, planUpdatedAt, dayItineraries }: StoredBundle): boolean =>
  !!planUpdatedAt ||
  dayItineraries.some(
    ([, { updated_at }]) => Date.parse(updated_at ?? '') > Date.parse(trip.updated_at ?? ''),
  );

/**
 * How a text begins that holds no days that have changed since it was saved. A save that replaces such a
 * copy has nothing to carry over, and need not read the rest of it.
 */
export const BEGINS_UNCHANGED = '{"isChanged":false,';

export const bundleText = (bundle: StoredBundle): string =>
  JSON.stringify({ isChanged: isChangedSince(bundle), ...bundle });

/** Null for a text that holds no bundle, such as half of one. */
export function parseBundle(text: string): StoredBundle | null {
  try {
    const stored = JSON.parse(text);
    if (!stored?.trip || typeof stored !== 'object' || Array.isArray(stored)) return null;
    const { isChanged: _, ...read } = stored as Partial<StoredBundle> & { isChanged?: boolean };
    return {
      ...(read as StoredBundle),
      dayItineraries: read.dayItineraries ?? [],
      destinations: read.destinations ?? [],
      destinationDetails: read.destinationDetails ?? [],
      imagePathMap: read.imagePathMap ?? [],
    };
  } catch {
    return null;
  }
}

export const openBundle = (stored: StoredBundle): OfflineTripBundle => ({
  ...stored,
  dayItineraries: new Map(stored.dayItineraries),
  destinations: new Map(stored.destinations),
  destinationDetails: new Map(stored.destinationDetails),
  imagePathMap: new Map(stored.imagePathMap),
});
