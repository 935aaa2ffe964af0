/*
 * Gathers what a finished run leaves open, as data first and as words for the traveller
 * afterwards. `finishingLeftovers` puts days whose text never came before the draft's quality
 * warnings, and `leftoverText` turns one such entry into a sentence through the `t` it is given.
 */
import type { TextParameters } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { TripDraft } from '@/records/draft';

import type { DraftDay } from './draftDay.types';
import type { finishingTexts } from './finishingTexts';
import { dayFinishStates, hasFinished } from './finishing';

/** What a finished run has left to be looked at. Without a day it is about the whole trip. */
export type FinishingLeftover =
  | { kind: 'description'; day: number }
  | { kind: 'warning'; code: string; day: number | null; detail: string | null };

/**
 * Each code needs a row `modify.warning_<code>` in the texts, as the key is built from it. Codes
 * not listed here are still shown, with the wording of 'other'.
 */
export const LEFTOVER_WARNING_CODES = [
  'overpacked_day',
  'over_stop_budget',
  'two_anchors',
  'duplicate_stop',
  'repeated_day',
  'overnight_chain_broken',
  'empty_day',
  'multi_city_collapsed',
  'airport_dropped',
  'unrequested_meal_stop',
  'long_drive_day',
] as const;
type WarningCode = (typeof LEFTOVER_WARNING_CODES)[number];
const isKnown = (code: string): code is WarningCode =>
  LEFTOVER_WARNING_CODES.includes(code as WarningCode);

export function finishingLeftovers(
  draft: Partial<TripDraft> | null | undefined,
  days: readonly DraftDay[],
  now = clock.now(),
): FinishingLeftover[] {
  // Warnings of a run that still goes on are held back too, not just its missing texts.
  if (!hasFinished(draft, now)) return [];
  const missing = [...dayFinishStates(draft, days, now)].flatMap(([day, state]) =>
    state === 'missing' ? [{ kind: 'description' as const, day }] : [],
  );
  const sent = draft?.quality_warnings;
  // A day that isn't a finite number becomes null, which means the whole trip and sorts last as
  // Infinity. Equal days are compared first because Infinity minus Infinity would be NaN; they
  // keep the order in which they were sent.
  const warnings = (Array.isArray(sent) ? sent : [])
    .filter(({ code }) => code)
    .map(({ code, day, detail }) => ({
      kind: 'warning' as const,
      code: String(code),
      day: day != null && Number.isFinite(Number(day)) ? Number(day) : null,
      detail: detail || null,
    }))
    .sort((a, b) => (a.day === b.day ? 0 : (a.day ?? Infinity) - (b.day ?? Infinity)));
  return [...missing, ...warnings];
}

type Say = (key: keyof typeof finishingTexts.rows, parameters?: TextParameters) => string;

/** `t` is `useTexts(finishingTexts)`. */
export function leftoverText(leftover: FinishingLeftover, t: Say): string {
  const { day } = leftover;
  if (leftover.kind === 'description') return t('modify.leftover_description', { day });
  const issue = t(`modify.warning_${isKnown(leftover.code) ? leftover.code : 'other'}`);
  return day === null
    ? t('modify.leftover_trip', { issue })
    : t('modify.leftover_day', { day, issue });
}
