import type { OpenWindow } from '@/records/destination';

/** When people sit down to them, where nobody has said when. */
export const LUNCH: OpenWindow = [690, 900];
export const DINNER: OpenWindow = [1110, 1350];
/** The least for which one sits down. */
const SEATED = 30;

/** The meal that one has at this hour, or somewhat later: a breakfast isn't put off until noon. */
export const mealAt = (hour: number): OpenWindow => [
  [LUNCH, DINNER].find(([from, to]) => from <= hour && hour < to)?.[0] ?? hour,
  hour + 90,
];

/** When one of these meals is served at a table that is open then; else its own hours. */
export function mealHours(open: OpenWindow[], meals: OpenWindow[]): OpenWindow[] {
  const served = open
    .flatMap(([opens, closes]) =>
      meals.map(([from, to]): OpenWindow => [Math.max(opens, from), Math.min(closes, to)]),
    )
    .filter(([from, to]) => to - from >= SEATED);
  return served.length ? served : open;
}
