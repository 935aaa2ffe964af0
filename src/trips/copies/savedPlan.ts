import type { DayItinerary, Trip } from '@/records/trip';

import { stopKeyOf } from '../facts/stopKey';
import { allDaysOf } from '../facts/tripDays';
import { mergeServerDay, putSavedDays, withSavedPhotos } from './savedDays';
import type { StoredBundle } from './tripBundle';

/** What the backend has told of a trip: all of it, some of its days, or both. */
export interface PlanNews {
  trip?: Trip | null;
  /** Those that were asked for one by one. */
  days?: readonly DayItinerary[];
}

type Dated = { updated_at?: string | null } | undefined;
const timeOf = (record: Dated): number => Date.parse(record?.updated_at ?? '');
const isLater = (one: Dated, other: Dated): boolean => timeOf(one) > timeOf(other);
/** An answer may come after a newer one. Where nobody knows the time, the last one counts. */
const isNews = (told: Dated, known: Dated): boolean => !(timeOf(told) <= timeOf(known));

/** Then it has few days or none for a while, and the copy is the better one. */
const isPlannedAnew = ({ state }: Trip): boolean => state === 'created' || state === 'planning';

/** Its pictures are files on the phone, one report is asked for apart, and it is as old as both. */
function withOwnFields(told: Trip, saved: Trip): Trip {
  const { id, type, updated_at, safety_alert, trip_summary_images } = saved;
  const { styled_avatar_url, styled_map_url, static_map_url } = saved;
  const pictures = { styled_avatar_url, styled_map_url, static_map_url, trip_summary_images };
  const user_id = told.user_id ?? saved.user_id;
  const route = told.route && withSavedPhotos(told.route, saved.route ?? []);
  return { ...told, id, type, user_id, route, updated_at, safety_alert, ...pictures };
}

const stopKeysOf = (day?: DayItinerary): string => `${day?.destinations?.map(stopKeyOf)}`;

const savedDaysOf = (bundle: StoredBundle) =>
  new Map(bundle.dayItineraries.map(([, day]) => [day.id, day]));

/**
 * Takes a plan over as far as it is newer than the saved one. The copy stays as old as it is, so that
 * its pictures and maps are known to follow. Answers whether anything is new.
 */
export function takePlan(bundle: StoredBundle, { trip, days = [] }: PlanNews): boolean {
  if (trip && isPlannedAnew(trip)) return false;
  const saved = savedDaysOf(bundle);
  const told = new Map<number, DayItinerary>();
  for (const day of [...allDaysOf(trip), ...days]) {
    const known = saved.get(day.id);
    // A day without stops is a mere line of a list, here and there.
    if (day.destinations && (!known?.destinations || isNews(day, known)))
      told.set(day.id, mergeServerDay(known ?? null, day));
  }
  // Other stops than those of the copy were changed elsewhere.
  if ([...told].some(([id, day]) => stopKeysOf(day) !== stopKeysOf(saved.get(id))))
    bundle.isEdited = false;
  const savedAt = { updated_at: bundle.planUpdatedAt ?? bundle.trip.updated_at };
  const plan = trip && allDaysOf(trip).length && isNews(trip, savedAt) ? trip : null;
  if (!plan && ![...told.keys()].some((id) => saved.has(id))) return false;
  if (plan) {
    const isUpToDate = savedAt.updated_at === (bundle.knownUpdatedAt ?? bundle.trip.updated_at);
    if (bundle.isEdited && isUpToDate) bundle.knownUpdatedAt = plan.updated_at;
    bundle.trip = withOwnFields(plan, bundle.trip);
    bundle.planUpdatedAt = plan.updated_at;
    bundle.isEdited = false;
  }
  const listed = plan ? allDaysOf(plan) : [...saved.values()];
  const next = listed.map((day) => {
    const { day_index, day_number, date } = day;
    return { ...(told.get(day.id) ?? saved.get(day.id) ?? day), day_index, day_number, date };
  });
  bundle.dayItineraries = [...new Map(next.map((day) => [day.day_index as number, day]))];
  // The trip may have been asked for earlier than its days.
  putSavedDays(
    bundle,
    next.filter((day, i) => isNews(day, listed[i])),
  );
  return true;
}

/** A download asks for the days first and is saved last: meanwhile the copy may have heard more. */
export function carryPlanForward(next: StoredBundle, previous: StoredBundle | null): void {
  if (!previous) return;
  const { trip, planUpdatedAt: updated_at } = previous;
  const days = savedDaysOf(next);
  takePlan(next, {
    trip: isLater({ updated_at }, next.trip) ? { ...trip, updated_at } : null,
    days: [...savedDaysOf(previous).values()].filter(
      (day) => !days.has(day.id) || isLater(day, days.get(day.id)),
    ),
  });
}
