/*
 * Turns a run into the words of its card, its list of steps, the notes on changed days and the
 * message for a refused edit. Text keys are mostly put together from codes that the backend sends,
 * so `isKnown` checks them first, and an unknown code leads to a plainer sentence or none.
 * `cardLines` chooses between a finished run, a replan and ordinary work and hands over to
 * `doneTitle`, `replanLines` or `doneLine`. Nothing here keeps state: the translator and the
 * locale are passed in.
 */
import { asRecord } from '@/core/client/apiError';
import type { LocaleCode } from '@/core/texts/locales';
import type { TextParameters } from '@/core/texts/texts';
import type { DateText, PostPlanItem, PostPlanRun } from '@/records/trip';
import { monthName } from '@/trips/words/monthName';
import type { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { NUVI } from '../nuvi/activity';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';
import { seasonName } from '@/trips/words/seasonName';
import {
  type ChangeKey,
  currentStep,
  havePinsChanged,
  improvementCount,
  isOver,
  isPartOfRun,
  isReplan,
  lastFinishedStep,
  type Step,
  stepCounts,
  stepsOf,
} from './postPlanRun';
import { postPlanTexts } from './postPlanTexts';

type PostPlanKey = keyof typeof postPlanTexts.rows;
/** `useTexts(postPlanTexts, tripTimingTexts)` */
type Say = (
  key: PostPlanKey | keyof typeof tripTimingTexts.rows,
  parameters?: TextParameters,
) => string;

const LOCKED_STATUS = 423;

/**
 * Also narrows the type, so a key built from a code reaches `t` without a cast once it has passed.
 */
const isKnown = (key: string): key is PostPlanKey => Object.hasOwn(postPlanTexts.rows, key);

/**
 * Answers an empty string for a code without a text, which `stepResult` filters out.
 */
function itemText(item: PostPlanItem, t: Say, locale: LocaleCode): string {
  // What is left after `code` and `detail` fills the gaps in the text, so a field of an item is
  // available there under its own name.
  const { code, detail, ...parameters } = item as PostPlanItem & TextParameters;
  const key = `post_plan.item_${code}`;
  if (!isKnown(key)) return '';
  // The cast skips `isKnown`: a code that uses this needs its `_no_month` or `_no_season` text in
  // the table.
  const without = (part: string) => `${key}_no_${part}` as PostPlanKey;
  switch (code) {
    case 'day_rewritten': {
      // An item without a reason gives `post_plan.reason_undefined`, which isn't in the table, so
      // it takes the shorter sentence just as an unknown reason does.
      const reason = `post_plan.reason_${item.reason}`;
      if (!isKnown(reason)) return t(key, parameters);
      return t('post_plan.item_day_rewritten_reason', { ...parameters, reason: t(reason) });
    }
    case 'replan_reused':
    case 'replan_planning':
    case 'replan_same': {
      const month = monthName(item.month, locale);
      return month ? t(key, { month }) : t(without('month'));
    }
    case 'replan_rebuilt': {
      const season = seasonName(item.season, t);
      return season ? t(key, { season }) : t(without('season'));
    }
    default:
      // The count may come as text or not at all: `'1'` becomes 1, while a missing or unreadable
      // one becomes 0.
      return t(key, { ...parameters, count: Number(item.count) || 0 });
  }
}

/** What came of one step, for the card's list. */
function stepResult(step: Step, t: Say, locale: LocaleCode): string | null {
  // Comes first, so that items of a failed step are not told as if they had been achieved.
  if (step.state === 'failed') return t('post_plan.step_failed');
  const texts = step.items.map((item) => itemText(item, t, locale)).filter(Boolean);
  // The set drops repeated sentences and keeps the order of the first ones. Arabic has a semicolon
  // of its own.
  if (texts.length) return [...new Set(texts)].join(locale === 'ar' ? '؛ ' : '; ');
  return step.summary ?? (step.state === 'skipped' ? t('post_plan.step_skipped') : null);
}

/**
 * Tells `failed` from everything else, so a run still at work would be called done; `cardLines`
 * rules that out before calling.
 */
export function doneTitle(run: PostPlanRun, t: Say): string {
  const failed = run.state === 'failed';
  if (isReplan(run)) {
    if (failed) return t('post_plan.replan_failed', { name: NUVI });
    const season = seasonName(run.season, t);
    return season ? t('post_plan.replan_done', { season }) : t('post_plan.replan_done_no_season');
  }
  if (failed) return t('post_plan.failed_title', { name: NUVI });
  const count = improvementCount(run);
  return count ? t('post_plan.done_title', { count }) : t('post_plan.done_title_zero');
}

/**
 * Tracking counts as a change as soon as it is done, without naming days; a step such as `route`
 * needs at least one day.
 */
function hasChanged(step: Step): boolean {
  if (step.key === 'pins_hotels') return havePinsChanged(step);
  return step.state === 'done' && (step.key === 'tracking' || step.days.length > 0);
}

/** "✓ Driving hours look good": what the run has just finished. */
function doneLine(step: Step | null, t: Say): string | null {
  if (!step || !isOver(step)) return null;
  if (step.state === 'failed') return t('post_plan.done_line_failed');
  // A route step with days looks for `done_line_route_changed`, one without for `done_line_route`.
  // If there is no such text, null lets the card use its general second line.
  const key = `post_plan.done_line_${step.key}${hasChanged(step) ? '_changed' : ''}`;
  return isKnown(key) ? `✓ ${t(key)}` : null;
}

interface TripDates {
  from_date?: DateText | null;
  to_date?: DateText | null;
}

function replanLines(run: PostPlanRun, trip: TripDates, t: Say, locale: LocaleCode) {
  const season = seasonName(run.season, t);
  // Each date is taken from the run first and from the trip if missing or empty, so the two may
  // come from different places. The month is used only when no dates can be written.
  const dates =
    formatPlanDates(
      { from_date: run.from_date || trip.from_date, to_date: run.to_date || trip.to_date },
      locale,
    ) || monthName(run.month, locale);
  return {
    line: season ? t('post_plan.replan_title', { season }) : t('post_plan.replan_title_no_season'),
    sub: dates ? t('post_plan.replan_sub', { dates }) : t('post_plan.sub_working'),
  };
}

/** The two lines of the card. One that ends in an ellipsis is still being worked on. */
export function cardLines(run: PostPlanRun, trip: TripDates, t: Say, locale: LocaleCode) {
  // Any state but `running` counts as over here, also one that isn't known.
  if (run.state !== 'running') {
    const sub = improvementCount(run) ? 'post_plan.done_sub' : 'post_plan.done_sub_zero';
    return { line: doneTitle(run, t), sub: t(sub) };
  }
  if (isReplan(run)) return replanLines(run, trip, t, locale);
  const step = currentStep(run);
  const lineKey = `post_plan.line_${step?.key}`;
  // A step that is still pending, or none at all, gives the general title: only one that is
  // running is named.
  return {
    line: t(step?.state === 'running' && isKnown(lineKey) ? lineKey : 'post_plan.title_working'),
    sub: doneLine(lastFinishedStep(run), t) ?? t('post_plan.sub_working'),
  };
}

/**
 * Once the run is over, `done` equals `total` even if a step was never reported, while the label
 * uses the counted number.
 */
export function progressOf(run: PostPlanRun, t: Say) {
  const working = run.state === 'running';
  const { done, total } = stepCounts(run);
  return {
    done: working ? done : total,
    total,
    label:
      working && isReplan(run)
        ? t('post_plan.replan_progress')
        : t('post_plan.progress', { done, total }),
  };
}

/**
 * The title's key isn't checked, so each key that `stepsOf` can give needs a `post_plan.step_`
 * text. Unfinished steps have no result yet.
 */
export const stepRows = (run: PostPlanRun, t: Say, locale: LocaleCode) =>
  stepsOf(run).map((step) => ({
    key: step.key,
    state: step.state,
    title: t(`post_plan.step_${step.key}`),
    isPartOfRun: isPartOfRun(step),
    result: isOver(step) ? stepResult(step, t, locale) : null,
  }));

/** "Nuvi: reordered to save time", for a day that a run has changed. */
export function dayNote(change: ChangeKey, t: Say): string | null {
  const key = `post_plan.note_${change}`;
  return isKnown(key) ? t('post_plan.note', { name: NUVI, note: t(key) }) : null;
}

/**
 * What to tell the traveller when the backend refused an edit because a run is at work; null when
 * the edit failed for another reason.
 */
export function lockMessage(failure: unknown, t: Say): string | null {
  const { status, data } = asRecord(failure);
  if (status !== LOCKED_STATUS) return null;
  const { error, message } = asRecord(data);
  // `error` goes before `message`; empty texts and other types are passed over, which leaves the
  // general hint.
  const said = [error, message].find((text) => typeof text === 'string' && text !== '');
  return (said as string) ?? t('post_plan.locked_hint', { name: NUVI });
}
