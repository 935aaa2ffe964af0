import { asRecord } from '@/core/client/apiError';
import type { LocaleCode } from '@/core/texts/locales';
import type { TextParameters } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { DateText } from '@/records/trip';
import { formatPlanDates, type PlanDates } from '@/trips/words/formatCompactDateRange';
import { seasonName } from '@/trips/words/seasonName';
import { toLocalDateString } from '@/trips/facts/tripDates';
import { monthName } from '@/trips/words/monthName';
import type { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { NUVI } from '@/plan/nuvi/activity';

/**
 * New dates can move a trip into another season. The backend then refuses them once and proposes to
 * plan the trip anew; the traveller's decision goes back with the same dates.
 */
export interface ReplanProposal {
  month?: number | string;
  season?: string;
  from_season?: string;
  from_date?: DateText;
  to_date?: DateText;
}
export type ReplanDecision = 'replan' | 'keep_plan';

type Say = (key: keyof typeof tripTimingTexts.rows, parameters?: TextParameters) => string;

/** Where a date picker opens for a plan that has a month and no dates yet. */
export function plannedMonthOpenDate(month: number | null, today = clock.today()): DateText {
  const thisMonth = today.getMonth() + 1;
  if (!month || month === thisMonth) return toLocalDateString(today);
  const year = today.getFullYear() + (month < thisMonth ? 1 : 0);
  return toLocalDateString(new Date(year, month - 1, 1));
}

/** What a change of dates sends; without a decision the backend may answer with a proposal. */
export const datesSaveBody = (
  from_date: DateText,
  to_date: DateText,
  decision?: ReplanDecision,
) => ({
  user_trip_preference: { from_date, to_date },
  season_check: true,
  ...(decision && { [decision]: true }),
});

/** The proposal in a refused change of dates, or null when it failed for another reason. */
export function replanProposalOf(failure: unknown): ReplanProposal | null {
  const { code, replan } = asRecord(asRecord(failure).data);
  return code === 'replan_confirm' && replan && typeof replan === 'object' ? replan : null;
}

/** Whether a saved change of dates has set the assistant to work. */
export const hasReplanStarted = (answer: unknown): boolean =>
  asRecord(asRecord(answer).replan).state === 'started';

/** The question whether to plan the trip anew. Its body marks words in **bold**. */
export function replanQuestion(
  proposal: ReplanProposal,
  chosen: PlanDates,
  t: Say,
  locale: LocaleCode,
) {
  const month = monthName(proposal.month, locale);
  const from = seasonName(proposal.from_season, t);
  const to = seasonName(proposal.season, t);
  const dates = formatPlanDates(
    {
      from_date: proposal.from_date || chosen.from_date,
      to_date: proposal.to_date || chosen.to_date,
    },
    locale,
  );
  return {
    title: month
      ? t('trip_timing.replan_title', { month })
      : t('trip_timing.replan_title_no_month'),
    body: from
      ? t('trip_timing.replan_body', { dates, from, to, name: NUVI })
      : t('trip_timing.replan_body_no_from', { dates, to, name: NUVI }),
    replan: month
      ? t('trip_timing.replan_action', { month })
      : t('trip_timing.replan_action_no_month'),
    keep: t('trip_timing.keep_plan'),
    note: t('trip_timing.keep_plan_note'),
  };
}
