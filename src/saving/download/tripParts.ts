import type { BookingDocument, Trip } from '@/records/trip';
import type { KnownTrip, TripRef } from '@/records/tripAddress';
import type { Ability } from '@/languages/languageNeeds';
import type { Position } from '@/trips/facts/position';

/**
 * What other rooms add to a saved trip. Each hands over its part when the app starts; a trip is
 * saved without the parts that nobody offers.
 */
export interface TripParts {
  directions: {
    isCached(trip: TripRef, dayId: number | 'overview', waypoints: Position[]): Promise<boolean>;
    fetchAndCache(trip: TripRef, route: RouteRequest): Promise<unknown>;
    /** The line of a day's saved directions. */
    getPath(trip: TripRef, dayId: number): Promise<Position[] | null>;
    /** Those of the stored keys that the room can do without. */
    findEvictableKeys(keys: string[]): Promise<string[]>;
  };
  mapPacks: {
    covers(trip: TripRef, points: MapPoints): Promise<boolean>;
    download(
      trip: TripRef,
      points: MapPoints,
      options: { signal?: AbortSignal; onPercentage: (percentage: number) => void },
    ): Promise<unknown>;
    getSize(trip: TripRef): Promise<number>;
    getTotalSize(): Promise<number>;
    remove(trip: TripRef): Promise<unknown>;
    clearAll(): Promise<unknown>;
  };
  /** Files with the streets around a trip, for new routes without a network. */
  streets: {
    supports(trip: TripRef): boolean;
    /** Lets the backend begin to build the file. */
    request(trip: TripRef): Promise<unknown>;
    download(
      trip: TripRef,
      options: { signal?: AbortSignal; onFraction: (fraction: number) => void },
    ): Promise<{ status: string }>;
    getBytes(trip: TripRef): Promise<number>;
    getTotalBytes(): Promise<number>;
    remove(trip: TripRef): Promise<unknown>;
    clearAll(): Promise<unknown>;
  };
  pins: { downloadForDays(dayIds: number[]): Promise<number> };
  speech: {
    downloadLanguages(trip: Trip, parts: Ability[], userLanguage?: string): Promise<unknown>;
  };
  agencies: { recordDownloaded(trip: TripRef): Promise<unknown> };
  /** Passports, tickets, and what the trip has cost so far. */
  papers: { bring(trip: KnownTrip, booked?: BookingDocument[] | null): Promise<unknown> };
}

interface MapPoints {
  stops: Position[];
  /** The points of each day, in order. */
  days: Position[][];
}

export interface RouteRequest {
  name: string;
  dayId: number | 'overview';
  waypoints: Position[];
  isOverview: boolean;
  /** One a leg. */
  dayItineraryModes?: { transportation_mode?: string | null }[];
  backendResourceId: number;
  backendResourceType: 'trip' | 'user_trip' | 'day_itinerary' | 'user_day_itinerary';
  /** Of a public trip. */
  shareToken?: string | null;
  /** Once aborted, nothing may be stored any more: what the trip had is being removed. */
  signal?: AbortSignal;
}

export const tripParts: Partial<TripParts> = {};

export const offerTripParts = (parts: Partial<TripParts>): void =>
  void Object.assign(tripParts, parts);
