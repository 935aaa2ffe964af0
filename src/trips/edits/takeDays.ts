import { withTimeout } from '@/core/client/networkErrors';
import { tripApi } from '@/core/client/tripApi';
import { presentUser } from '@/core/outbox/presentUser';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, TripKind } from '@/records/trip';
import type { TripRef } from '@/records/tripAddress';

import { mergeServerDay } from '../copies/savedDays';
import { tripCache } from '../copies/tripCache';
import { settledDays, type SettledDays } from './editNews';
import type { DayWriteReply } from './placeEdit.types';

const PATIENCE_MS = 5000;
const LONGEST_WAIT_MS = 120_000;
/** From then on the day has its new text, or says that it is being written. */
const BEGUN_MS = 10_000;

/** A day as the backend has it now, if it comes soon: somebody may be waiting. */
export const askForDay = (dayId: number, type: TripKind): Promise<DayItinerary> =>
  withTimeout(tripApi.getDayItinerary(dayId, type), PATIENCE_MS);
/** The same, or null where it can't be asked for. */
export const dayNow = (dayId: number, type: TripKind): Promise<DayItinerary | null> =>
  askForDay(dayId, type).catch(() => null);

/** Puts the days of an answer in the place of those that are shown or saved. */
export const asAnswered =
  (answered: readonly (DayItinerary | null)[]): SettledDays['settle'] =>
  (days) =>
    days.flatMap((day) => {
      const server = answered.find((one) => one?.id === day.id);
      return server ? mergeServerDay(day, server) : [];
    });

/** Puts days as the backend has them into the saved copy, and on the pages that are open. */
export async function takeDays(
  trip: TripRef,
  answered: readonly (DayItinerary | null)[],
): Promise<void> {
  const known = { ...trip, userId: presentUser() };
  const settle = asAnswered(answered);
  await tripCache
    .updateDays(known, settle)
    .catch((error) => console.warn('[Places] Updating the saved copy failed:', error));
  settledDays.tell({ trip: known, settle });
}

/** Shows a day as the backend has it now, where that can be asked. */
export const lookAtDay = async (trip: TripRef, dayId: number): Promise<void> =>
  takeDays(trip, [await dayNow(dayId, trip.type)]);

/** The text of a day follows its stops. A backend that writes it later tells with its answer when. */
export function takeTextLater(
  trip: TripRef,
  { id, description_regenerates_at: at }: DayWriteReply,
): void {
  const ahead = Date.parse(at ?? '') - clock.now();
  if (Number.isNaN(ahead)) return;
  const wait = Math.min(Math.max(ahead, 0), LONGEST_WAIT_MS) + BEGUN_MS;
  clock.after(wait, () => lookAtDay(trip, id));
}
