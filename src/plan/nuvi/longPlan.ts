/*
 * Turns the sections of a trip into the words and numbers of the assistant's card.
 * `longPlanProgress` counts the chapters and finds the one being written, and `longPlanLines` puts
 * the result into texts. A null `current` tells the second step that no chapter is open; the card
 * then gets general words and no bar.
 */
import type { TextParameters } from '@/core/texts/texts';
import type { Trip, TripSection } from '@/records/trip';

import type { Progress } from './NuviProgress';
import type { nuviTexts } from './nuviTexts';

interface LongPlanProgress {
  total: number;
  done: number;
  /** The chapter that is being written. */
  current: {
    number: number;
    fromDay: number | null;
    toDay: number | null;
    region: string | null;
  } | null;
}

/**
 * Zero, null and what is no number become null, so that `??` and `&&` below take them as unknown.
 */
const positive = (value: unknown): number | null => Number(value) || null;

/**
 * A last day that isn't given follows from the length: start 4 and 3 days end on 6. A region still
 * waiting for its translation is left out.
 */
function chapter(section: TripSection, done: number): LongPlanProgress['current'] {
  const fromDay = positive(section.start_day_index);
  const days = positive(section.days);
  return {
    number: section.section_number || done + 1,
    fromDay,
    toDay: positive(section.end_day_index) ?? (fromDay && days ? fromDay + days - 1 : null),
    region: (!section.translation_pending && section.region) || null,
  };
}

/** How far the writing of a long trip is. */
export function longPlanProgress(
  trip: Pick<Trip, 'total_sections' | 'trip_sections'>,
): LongPlanProgress {
  // Sorts a copy, as `sort` would reorder the trip's own array.
  const sections = [...(trip.trip_sections ?? [])].sort(
    (a, b) => (a.section_number || 0) - (b.section_number || 0),
  );
  // The announced total may be absent or too low; there are at least as many chapters as sections
  // at hand.
  const total = Math.max(positive(trip.total_sections) ?? 0, sections.length);
  const open = sections.filter((section) => !section.completed_at);
  const done = sections.length - open.length;
  // A chapter that has started goes before an earlier one that hasn't.
  const section = open.find(({ started_at }) => started_at) ?? open[0];
  if (section) return { total, done, current: chapter(section, done) };
  // All sections at hand are written but more are announced: 3 done of 5 makes chapter 4 the next,
  // its days unknown.
  const next = { number: done + 1, fromDay: null, toDay: null, region: null };
  return { total, done, current: total > done ? next : null };
}

type Say = (key: keyof typeof nuviTexts.rows, parameters?: TextParameters) => string;

/** What the assistant's card says about it. */
export function longPlanLines(
  { total, done, current }: LongPlanProgress,
  t: Say,
): { line: string; sub: string; progress: Progress | null } {
  if (!total || !current)
    return { line: t('nuvi_plan.long_line_start'), sub: t('nuvi_plan.long_sub'), progress: null };
  const { number, fromDay: from, toDay: to, region } = current;
  const days =
    from && to
      ? from === to
        ? t('nuvi_plan.day_one', { day: from })
        : t('nuvi_plan.day_range', { from, to })
      : null;
  const where = [days, region].filter(Boolean).join(' · ');
  return {
    line: t('nuvi_plan.long_line', { current: number, total }),
    sub: where ? t('nuvi_plan.long_sub_where', { where }) : t('nuvi_plan.long_sub'),
    progress: { done, total, label: t('nuvi_plan.long_progress', { done, total }) },
  };
}
