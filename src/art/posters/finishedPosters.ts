import { TRIP_SUMMARY_VARIANTS, type TripSummaryImage } from '@/records/tripSummary';

const isShown = ({ image_url, status }: TripSummaryImage): boolean =>
  !!image_url && (!status || status === 'completed');

const placeOf = ({ variant }: TripSummaryImage): number => {
  const place = variant ? TRIP_SUMMARY_VARIANTS.indexOf(variant) : -1;
  return place < 0 ? TRIP_SUMMARY_VARIANTS.length : place;
};

/** What others may look at of a trip's posters: style by style, the map first. */
export const finishedPosters = (posters: unknown): TripSummaryImage[] =>
  Array.isArray(posters)
    ? (posters as TripSummaryImage[])
        .filter(isShown)
        .sort((a, b) => (a.style ?? '').localeCompare(b.style ?? '') || placeOf(a) - placeOf(b))
    : [];

export const hasCompletedSummaryImages = (posters: unknown): boolean =>
  Array.isArray(posters) && (posters as TripSummaryImage[]).some(isShown);
