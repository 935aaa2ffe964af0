import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { tripApi } from '@/core/client/tripApi';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip } from '@/records/trip';
import type { SafetyAlert } from '@/records/tripReports';

import { hasDetails } from '@/trips/facts/destinationDetails';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';
import { fetchStopPhotos } from '@/trips/open/fetchStopPhotos';
import type { OfflineTripBundle } from '@/trips/copies/tripBundle';
import { asOwnTrip, dayKindOf } from '@/trips/facts/tripKind';
import { allDaysOf } from '@/trips/facts/tripDays';
import { mapWithConcurrency } from './mapWithConcurrency';
import { extractDestinationIds } from './tripContents';
import type { TripDownload } from './tripDownload';

type Saved = OfflineTripBundle | null;

export async function fetchTrip(run: TripDownload): Promise<Trip> {
  const { id, type, userId } = run.address;
  run.report('trip', 0, 0, 'Fetching trip data...');
  const answer = await run.ask(() => fetchCurrentTrip(run.address), { retries: 3, delay: 1000 });
  // A hotel's sign-in page or an empty answer is no trip, whatever its status says.
  if (!answer?.id && !allDaysOf(answer).length) throw new Error();
  run.report('trip', 100, 5, 'Trip data fetched');
  // Not every answer names these, and the copy is found by them.
  const trip: Trip = { ...answer, id: answer.id ?? id, type: answer.type ?? type };
  return type === 'user_trip' && userId ? asOwnTrip(trip, userId) : trip;
}

/** The route of a trip comes without photos. */
export async function addRoutePhotos(run: TripDownload, trip: Trip): Promise<void> {
  const ids = (trip.route ?? []).flatMap((point) => destinationIdOf(point) ?? []);
  const photos = await run.optional(
    'Photos of the route',
    () => run.ask(() => fetchStopPhotos(run.address, ids), { retries: 0 }),
    'photos',
  );
  for (const point of trip.route ?? [])
    point.photos_with_attribution =
      photos?.get(destinationIdOf(point) ?? NaN) ?? point.photos_with_attribution;
}

/** Emergency numbers are for moments without a network too. */
export async function addSafetyReport(run: TripDownload, trip: Trip): Promise<void> {
  const { id, type, userId } = run.address;
  if (type !== 'user_trip' || !userId || !trip.peace_of_mind_enabled) return;
  const path = apiPath`/users/${userId}/user_trip_preferences/${id}/safety_alert_status`;
  trip.safety_alert =
    (await run.optional('Safety report', () =>
      run.ask(() => apiFetchJSON<SafetyAlert | null>(path), { retries: 0 }),
    )) ?? trip.safety_alert;
}

/** Whether the saved copy is of the trip as it is now, in the language of now. */
export const isUnchanged = ({ locale }: TripDownload, trip: Trip, saved: Saved): boolean =>
  !!trip.updated_at &&
  saved?.trip.updated_at === trip.updated_at &&
  saved.dayItineraries.size === allDaysOf(trip).length &&
  (saved.locale ?? locale) === locale;

/** Texts that the backend was still writing when they were saved. */
const isUnfinished = (
  texts: Pick<DayItinerary, 'translation_pending' | 'description_status'>,
): boolean => !!texts.translation_pending || texts.description_status === 'regenerating';

interface FetchedDays {
  days: DayItinerary[];
  /** Ids of the days that come from the saved copy. */
  reusedDays: Set<number>;
}

export async function fetchDays(run: TripDownload, trip: Trip, saved: Saved): Promise<FetchedDays> {
  const listed = allDaysOf(trip);
  const savedDays = new Map(
    [...(saved?.dayItineraries.values() ?? [])].map((day) => [day.id, day]),
  );
  const reusable = isUnchanged(run, trip, saved);
  const dayKind = dayKindOf(run.address.type, trip);
  const reusedDays = new Set<number>();
  let done = 0;

  const reuse = (day: DayItinerary, kept: DayItinerary): DayItinerary => {
    reusedDays.add(day.id);
    const { day_index, day_number = kept.day_number, date = kept.date } = day;
    return { ...kept, day_index, day_number, date };
  };

  const days = await mapWithConcurrency(listed, 4, async (day) => {
    const kept = savedDays.get(day.id);
    const isStale =
      !kept?.destinations || isUnfinished(kept) || saved?.stale?.days.includes(day.id);
    if (reusable && !isStale) return reuse(day, kept);
    const n = listed.length;
    run.report(
      'days',
      (done / n) * 100,
      5 + (done / n) * 20,
      `Downloading day ${done + 1} of ${n}...`,
    );
    const fetched = await run.optional(`Day ${day.id}`, () =>
      run.ask(() => tripApi.getDayItinerary(day.id, dayKind)),
    );
    done++;
    const isHalf = !fetched?.destinations && !!kept?.destinations;
    if (typeof fetched?.id === 'number' && !isHalf)
      return { ...fetched, day_index: fetched.day_index ?? day.day_index };
    run.stale.days.push(day.id);
    run.lacks.add('days');
    // Yesterday's whole day serves better than today's headline.
    return kept?.destinations ? reuse(day, kept) : day;
  });
  run.report('days', 100, 25, `Downloaded ${days.length} days`);
  return { days, reusedDays };
}

export async function fetchDetails(
  run: TripDownload,
  days: DayItinerary[],
  saved: Saved,
  unchanged: boolean,
): Promise<Map<number, DestinationDetails>> {
  const ids = extractDestinationIds(days);
  const details = new Map(
    ids.flatMap((id) => {
      const kept = saved?.destinationDetails.get(id);
      return kept ? [[id, kept] as const] : [];
    }),
  );
  const wanted = ids.filter((id) => {
    const kept = details.get(id);
    return !unchanged || !kept || isUnfinished(kept) || saved?.stale?.details.includes(id);
  });
  if (run.options.downloadDetails === false || !wanted.length) return details;
  const n = wanted.length;
  let done = 0;
  await mapWithConcurrency(wanted, 5, async (id) => {
    run.report(
      'details',
      (done / n) * 100,
      25 + (done / n) * 15,
      `Fetching destination ${done + 1} of ${n}...`,
    );
    const fetched = await run.optional(
      `Details of destination ${id}`,
      () =>
        run.ask(() =>
          apiFetchJSON<DestinationDetails | null>(apiPath`/destinations/${id}/details`),
        ),
      'places',
    );
    done++;
    if (!fetched) run.stale.details.push(id);
    else if (hasDetails(fetched) || !details.has(id)) details.set(id, fetched);
  });
  run.report('details', 100, 40, `Downloaded ${details.size} destination details`);
  return details;
}
