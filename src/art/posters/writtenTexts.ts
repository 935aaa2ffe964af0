import { storedFamily } from '@/core/tools/stored';
import type {
  TripSummaryImage,
  TripSummaryOverrides,
  TripSummaryVariant,
} from '@/records/tripSummary';

/** What was last saved for a poster, and what the backend's posters said at that time. */
interface Written {
  texts: TripSummaryOverrides;
  /** As JSON. Null: no poster carried any. */
  carried: string | null;
}
export type WrittenTexts = Record<TripSummaryVariant, Written>;

export const nothingWritten = (): WrittenTexts => ({
  itinerary_map: { texts: {}, carried: null },
  details_table: { texts: {}, carried: null },
});

const isRecord = (value: unknown): value is Record<string, unknown> =>
  value !== null && typeof value === 'object' && !Array.isArray(value);

const isWritten = (value: unknown): value is Written => isRecord(value) && isRecord(value.texts);

/** Not every backend hands texts back before a poster was made of them, so the phone remembers them. */
export const storedTexts = storedFamily<WrittenTexts>({
  key: 'poster_texts:',
  read: (value) =>
    isRecord(value) && isWritten(value.itinerary_map) && isWritten(value.details_table)
      ? (value as unknown as WrittenTexts)
      : null,
});

const newest = (posters: readonly TripSummaryImage[], variant: TripSummaryVariant) =>
  posters
    .filter((one) => one.variant === variant && one.user_overrides)
    .reduce<TripSummaryImage | null>(
      (best, one) => (best && (best.id ?? 0) > (one.id ?? 0) ? best : one),
      null,
    )?.user_overrides ?? null;

const carriedBy = (posters: readonly TripSummaryImage[], variant: TripSummaryVariant) => {
  const texts = newest(posters, variant);
  return texts && JSON.stringify(texts);
};

/**
 * Takes in what another phone has written. Posters that say the same as before say nothing new: what
 * was written here since then is newer than they are.
 */
export function takeIn(
  written: Written,
  posters: readonly TripSummaryImage[],
  of: TripSummaryVariant,
  saved?: TripSummaryOverrides,
) {
  const carried = carriedBy(posters, of);
  // Written on another phone, or before the traveller signed out of this one.
  if (saved && carried === null && !Object.keys(written.texts).length)
    return { texts: saved, carried };
  if (carried === null || carried === written.carried) return written;
  return { texts: { ...written.texts, ...newest(posters, of) }, carried };
}

/** What was saved from here. */
export const wrote = (
  texts: TripSummaryOverrides,
  posters: readonly TripSummaryImage[],
  of: TripSummaryVariant,
): Written => ({ texts, carried: carriedBy(posters, of) });
