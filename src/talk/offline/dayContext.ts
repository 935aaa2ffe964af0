/*
 * Gathers what a saved trip knows of one day into a plain object that can be told in sentences or
 * handed to a model. The stops are joined with their saved details, and guide texts lose their
 * markdown and headings on the way. Alerts, the next stop and the forecast are added beside them.
 * Many gaps become undefined, so readers of the result have to expect missing fields.
 */
import { alertsForDay } from '@/itinerary/alerts/timingAlerts';
import type { Position } from '@/platform/location/location.types';
import type { DestinationDetails } from '@/records/destination';
import type { TimingAlert } from '@/records/timingAlert';
import type { DayItinerary } from '@/records/trip';
import type { DayForecast } from '@/records/weather';
import { nightIndexOf } from '@/trips/facts/dayStay';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { savedDaysNear } from '@/trips/timing/daysNear';
import { withoutMarkdown } from '@/speaking/spokenText';

import { type NextStop, nextStopOf } from './nextStop';
import type { SavedTrip } from './savedTrips';

export type DayReference = 'today' | 'tomorrow';

/**
 * Goes into the assistant's prompt as JSON, so a field added here is read by the model as well.
 */
export interface DayContext {
  tripName: string;
  /** From 1. */
  dayIndex: number;
  dayReference: DayReference;
  dayName: string;
  transportationMode?: string;
  destinations: {
    name: string;
    description?: string;
    tips?: string;
    openHours?: string;
    rating?: number;
  }[];
  timingAlerts: Pick<TimingAlert, 'destination_name' | 'issue' | 'details'>[];
  /** The first stop of the day, or of today the next one, by the day's schedule. */
  next?: NextStop;
  weather?: DayForecast['day'];
}

/** Ends with a sentence, or else with a word. */
export function clipped(text: string, length: number): string {
  if (text.length <= length) return text;
  // One character is kept free for the ellipsis. With a length of 15, “Go early. Bring water.”
  // leaves “Go early. Brin” and becomes “Go early.”; with 10, “Old town walk” holds no full
  // sentence and becomes “Old town…”.
  const room = text.slice(0, length - 1);
  const sentences = /^.*(?:[.!?](?=\s)|[。！？])/.exec(room)?.[0];
  return sentences ?? `${room.replace(/\s+\S*$/, '')}…`;
}

/**
 * A first line without a sentence mark, followed by a blank one. It has to be removed before white
 * space is collapsed, as the line breaks tell it from the text.
 */
const HEADING = /^[^\n.!?。！？]+\n\n/;

const plain = (text: string | null | undefined): string | undefined =>
  withoutMarkdown(text ?? '')
    .replace(HEADING, '')
    .replace(/\s+/g, ' ')
    .trim() || undefined;

const described = (details: DestinationDetails | undefined) => ({
  description: plain(details?.ways_explore) ?? plain(details?.history),
  tips: plain(details?.tips),
  openHours: details?.open_hours || undefined,
  rating: details?.rating ?? undefined,
});

/** What was foreseen for this date when the trip was saved: its "tomorrow" may be today by now. */
export function weatherOn(date: string, day: DayItinerary, { bundle }: SavedTrip) {
  const { weatherData: saved } = bundle;
  if (!saved) return undefined;
  const then = savedDaysNear(bundle, new Date(saved.fetchedAt));
  // Forecasts are filed under what the day was when they were fetched, and the date then picks the
  // row. Without a match for either there is no weather.
  const key = (['today', 'tomorrow', 'upcoming'] as const).find((one) => then[one]?.id === day.id);
  const forecast = key && saved.days[key]?.arrival?.forecast;
  return forecast?.find((one) => one.date === date)?.day;
}

interface DayAsked {
  number: number;
  /**
   * Compared as text with the dates of the forecast, so it needs the same form.
   */
  date: string;
  reference: DayReference;
  /** Where the traveller is. */
  at?: Position | null;
}

/** What there is to tell of a saved day. */
export function dayContextOf(
  trip: SavedTrip,
  day: DayItinerary,
  { number, date, reference, at }: DayAsked,
): DayContext {
  const { bundle } = trip;
  const stops = day.destinations ?? [];
  const tonight = nightIndexOf(day, stops);
  return {
    tripName: bundle.trip.name ?? '',
    dayIndex: number,
    dayReference: reference,
    dayName: day.name || `Day ${number}`,
    transportationMode: day.transportation_mode ?? undefined,
    destinations: stops
      .filter((_, i) => i !== tonight)
      .map((stop) => ({
        name: stop.name ?? '',
        ...described(bundle.destinationDetails.get(destinationIdOf(stop) ?? NaN)),
      })),
    timingAlerts: alertsForDay(bundle.trip.timing_alert?.alerts, day.day_index),
    next: nextStopOf(trip, number, { at }),
    weather: weatherOn(date, day, trip),
  };
}
