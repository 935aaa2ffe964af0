import { apiFetchJSON } from '@/core/client/apiFetch';
import type { LocaleCode } from '@/core/texts/locales';
import { type GrowingList, growingList } from '@/core/tools/growingList';
import type { Activity } from '@/records/activity';
import type { DayCardPage } from '@/trips/cardPage.types';
import { mapPositionOf, type Position } from '@/trips/facts/position';
import { dateAfter } from '@/trips/facts/tripDates';

import { offersOfDays } from '../dayOffers';

const PAGE = 10;

/** When a day without a date is looked at: its trip might begin in a week. */
const SOON = 7;

/**
 * The date to search for. What is over is searched for tomorrow; nothing can be booked more than a
 * year ahead.
 */
export function activitySearchDateForDay(
  date: string | null,
  dayNumber: number,
  today: string,
): string | null {
  const wanted = date ?? dateAfter(today, SOON + dayNumber - 1);
  if (!wanted || wanted < today) return dateAfter(today, 1);
  const inOneYear = `${Number(today.slice(0, 4)) + 1}${today.slice(4)}`;
  return wanted > inOneYear ? null : wanted;
}

interface ActivityQuestion {
  /** The name of the day's last stop. */
  location: string;
  position: Position | null;
  date: string | null;
  locale: LocaleCode;
  /** Of the agency that the trip comes from. */
  campaign: string;
  /** What its traveller can't or won't do isn't offered. */
  tripId?: number;
}

export function activityQuestion(
  { day, trip, place }: DayCardPage,
  locale: LocaleCode,
  today: string,
): ActivityQuestion {
  const last = day.destinations?.at(-1);
  const found = last?.place_result?.geometry?.location;
  return {
    location: last?.en_name || last?.place_name || last?.name || '',
    position: mapPositionOf(last) ?? mapPositionOf(found),
    date: activitySearchDateForDay(place.date, Math.max(1, place.index + 1), today),
    locale,
    campaign: String(trip?.agency_departure?.viator_campaign ?? ''),
    tripId: trip?.id,
  };
}

interface Answer {
  activities?: Activity[];
  total_count?: number;
}

/** A page after the other of what partners offer near a place on a day. */
export const activitiesFor = ({
  location,
  position,
  date,
  locale,
  campaign,
  tripId,
}: ActivityQuestion) =>
  growingList<Activity, number>(async (next, known) => {
    const start = next ?? 1;
    const query = new URLSearchParams({
      location,
      latitude: String(position?.latitude),
      longitude: String(position?.longitude),
      start: String(start),
      count: String(PAGE),
      sort: 'DEFAULT',
      start_date: date ?? '',
      end_date: date ?? '',
      locale,
      ...(campaign && { campaign }),
      ...(tripId && { trip_id: String(tripId) }),
    });
    const answer = await apiFetchJSON<Answer | null>(`/activities/search?${query}`);
    const { activities = [], total_count: total } = answer ?? {};
    const end = start + activities.length;
    const hasMore = total ? end <= total : activities.length >= PAGE;
    const ids = new Set(known.map(({ id }) => id));
    return {
      items: activities.filter(({ id }) => !ids.has(id) && ids.add(id)),
      next: hasMore && activities.length ? end : null,
    };
  });

export const dayActivities = offersOfDays<GrowingList<Activity, number>>();
