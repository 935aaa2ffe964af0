import type {
  TripSummaryImage,
  TripSummaryQuota,
  TripSummaryStylePreview,
  TripSummaryVariant,
} from '@/records/tripSummary';

export const VARIANT_TITLE_KEYS = {
  itinerary_map: 'trip_summary_generator.section.itinerary_map',
  details_table: 'trip_summary_generator.section.details_table',
} as const satisfies Record<TripSummaryVariant, string>;

/** Milliseconds between two looks at posters that are being made. The last wait repeats. */
export const POLL_INTERVAL_SEQUENCE_MS = [5000, 10_000, 20_000, 40_000, 60_000] as const;

export const finishedImage = (poster?: TripSummaryImage | null): string | null =>
  (poster?.status === 'completed' && poster.image_url) || null;

export const isBeingMade = (poster?: TripSummaryImage | null): boolean =>
  !!poster && poster.status !== 'completed' && poster.status !== 'failed';

const styleOf = ({ style }: TripSummaryImage) => style || null;

/** The poster that stands for its variant: the one over the map style that is chosen now. */
export function posterFor(
  posters: readonly TripSummaryImage[],
  variant: TripSummaryVariant,
  preview: TripSummaryStylePreview | null,
): TripSummaryImage | null {
  const style = preview?.selected_style;
  const ofVariant = posters.filter((one) => one.variant === variant);
  return (style ? ofVariant.find((one) => styleOf(one) === style) : ofVariant[0]) ?? null;
}

/** Over which map the posters are made, and whether it is there. */
export function styleStatus(
  preview: TripSummaryStylePreview,
  posters: readonly TripSummaryImage[],
): { key: 'selected' | 'waiting' | 'fallback'; style?: string | null } {
  const { selected_style: chosen, fallback_style: fallback } = preview;
  if (chosen && preview.selected_style_completed) return { key: 'selected', style: chosen };
  if (chosen && preview.fallback_reason === 'styled_map_not_yet_generated')
    return { key: 'waiting', style: chosen };
  // Who chose nothing has a map all the same, once a poster was made over it.
  const isPainted = posters.some((one) => one.status === 'completed' && one.style === fallback);
  return { key: fallback && isPainted ? 'selected' : 'fallback', style: fallback };
}

/** Another text whenever something has become of the posters of a variant. */
export const marksOf = (
  posters: readonly TripSummaryImage[],
  variant: TripSummaryVariant,
): string =>
  JSON.stringify(
    posters
      .filter((one) => one.variant === variant)
      .map(({ id, status, image_url }) => [id, status, image_url]),
  );

/** New posters take the place of those of the same variant and style. */
export const mergePosters = (
  held: readonly TripSummaryImage[],
  made: readonly TripSummaryImage[],
): TripSummaryImage[] => [
  ...held.filter(
    (one) => !made.some((new_) => new_.variant === one.variant && styleOf(new_) === styleOf(one)),
  ),
  ...made,
];

type CostHint =
  | { key: 'trip_summary_generator.cost_hint' }
  | { key: 'trip_summary_generator.cost_hint_exhausted'; limit: number }
  | { key: 'trip_summary_generator.cost_hint_with_remaining'; limit: number; remaining: number };

export function costHint(quota: TripSummaryQuota | null): CostHint {
  const limit = quota?.monthly_limit ?? 0;
  if (!quota || limit <= 0) return { key: 'trip_summary_generator.cost_hint' };
  const effective = quota.effective_remaining;
  const remaining = Number.isFinite(effective) ? effective! : (quota.remaining ?? 0);
  return remaining > 0
    ? { key: 'trip_summary_generator.cost_hint_with_remaining', limit, remaining }
    : { key: 'trip_summary_generator.cost_hint_exhausted', limit };
}

const REFUSALS = {
  quota_exceeded: 'trip_summary_generator.error.quota_exceeded',
  tier_disallows_styled_images: 'signInReason.styled_map',
  style_not_in_tier: 'signInReason.styled_map',
} as const;
export type RefusalKey =
  (typeof REFUSALS)[keyof typeof REFUSALS] | 'trip_summary_generator.error.generic';

/** What a refused poster is told with. */
export const refusalKey = (code: unknown): RefusalKey =>
  typeof code === 'string' && Object.hasOwn(REFUSALS, code)
    ? REFUSALS[code as keyof typeof REFUSALS]
    : 'trip_summary_generator.error.generic';

export const SIGNATURE_MAX_LENGTH = 80;
const WEB_ADDRESS = /(https?:\/\/|www\.)\S/i;

/** What is wrong with a signature, as far as the phone can tell. */
export function signatureProblem(text: string) {
  if (!text.trim()) return null;
  if (text.length > SIGNATURE_MAX_LENGTH) return 'trip_summary_generator.signature.error.too_long';
  if (WEB_ADDRESS.test(text)) return 'trip_summary_generator.signature.error.url_not_allowed';
  return null;
}
