/*
 * Turns the state of a run into the assistant's card: one status line and the rows below it. Both
 * read the task days and their states from the draft and the resolved days, and return keys or
 * plain data rather than finished sentences. One `now` is passed down through each call, so that a
 * run can't be fresh for one check and stale for the next.
 */
import { dateFormat } from '@/core/texts/format';
import type { TextParameters } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import type { TripDraft } from '@/records/draft';
import { getLocaleForDateFormatting } from '@/trips/words/formatDate';

import type { DraftDay } from './draftDay.types';
import { dayTitle } from './draftDays';
import {
  dayFinishStates,
  finishingChanges,
  finishingTaskDays,
  goneForGood,
  hasFinished,
  isDraftFinishing,
  movedInto,
  tripMovedTo,
} from './finishing';
import type { finishingTexts } from './finishingTexts';
import { type FinishingLeftover, finishingLeftovers } from './leftovers';

/** How far the assistant is with a request. */
export type NuviPhase = 'running' | 'finishing' | 'done';

/** What the assistant's card tells: a day that is ready, or something that needs a look. */
export type NuviRow =
  | {
      kind: 'day';
      day: number;
      title: string;
      added: number;
      /**
       * Stops that are on no other day now; those that moved show up in `movedIn` of their new
       * day.
       */
      removed: number;
      movedIn: { name: string; from: number }[];
      /** What is at another time, with its hour. */
      hours: string[];
    }
  | Extract<FinishingLeftover, { kind: 'warning' }>;

type Draft = Partial<TripDraft> | null | undefined;
type Line = [key: keyof typeof finishingTexts.rows, parameters?: TextParameters];

interface Report {
  phase: NuviPhase;
  draft: Draft;
  days: readonly DraftDay[];
  locale?: string;
  /** How many days are marked as changed, for a run that says nothing of its days. */
  updatedCount?: number;
}

const DAY = { day: 'numeric', month: 'long' } as const;

/** The line of the assistant's card, as a key and what fills it; `language` comes on top. */
export function nuviStatusLine(
  { phase, draft, days, locale, updatedCount = 0 }: Report,
  now = clock.now(),
): Line {
  if (phase === 'running') {
    // English or an unknown locale has nothing to translate, so the status 'translating' reads as
    // an ordinary update there.
    const translates = !!locale && locale !== 'en' && draft?.status === 'translating';
    return [translates ? 'modify.step_translate_title' : 'modify.step_update_title'];
  }
  const total = finishingTaskDays(draft).length;
  const states = [...dayFinishStates(draft, days, now)];
  if (phase === 'done') {
    const missing = states.filter(([, state]) => state === 'missing').length;
    // Whatever isn't missing counts as done, including days at sea: three tasks with one missing
    // text give 2 of 3. This comes before the news of a moved trip.
    if (missing) return ['modify.nuvi_done_partial', { done: total - missing, total }];
    const movedTo = tripMovedTo(draft);
    if (movedTo) {
      const written = dateFormat(getLocaleForDateFormatting(locale ?? 'en'), DAY);
      const date = written.format(Date.parse(movedTo));
      return ['modify.nuvi_done_moved', { date }];
    }
    // A run without describing tasks has a total of 0, and the count of marked days stands in.
    return ['modify.nuvi_done', { count: total || updatedCount }];
  }
  // The states follow the sorted task days, so `a` is the earlier day.
  const writing = states.flatMap(([day, state]) => (state === 'writing' ? day : []));
  const [a, b] = writing;
  if (writing.length === 1 && total > 1) return ['modify.nuvi_writing_day', { day: a }];
  if (writing.length === 2 && total > 2) return ['modify.nuvi_writing_two', { a, b }];
  // The total stands in when no text is awaited any more but the run hasn't ended yet.
  return ['modify.nuvi_writing_days', { count: writing.length || total }];
}

export function nuviRows(draft: Draft, days: readonly DraftDay[], now = clock.now()): NuviRow[] {
  if (!isDraftFinishing(draft, now) && !hasFinished(draft, now)) return [];
  const states = dayFinishStates(draft, days, now);
  const changes = finishingChanges(draft);
  const ready = finishingTaskDays(draft).flatMap((number) => {
    // If two days share a number the last one counts, as in the map that `dayFinishStates` builds.
    // Taking the first could pair one day's title with another's state.
    const day = days.findLast((one) => one.day === number);
    const state = states.get(number);
    // Having no state is fine: a finished run gives none to written days, and days at sea never
    // have one.
    if (!day || state === 'writing' || state === 'missing') return [];
    const change = changes.get(number);
    return {
      kind: 'day' as const,
      day: number,
      title: dayTitle(day),
      added: change?.added.length ?? 0,
      removed: change ? goneForGood(change).length : 0,
      movedIn: movedInto(changes, number),
      hours: change?.hours ?? [],
    };
  });
  // Missing descriptions are left out here because the status line already counts them. Until the
  // run has finished there are no warnings either.
  const warnings = finishingLeftovers(draft, days, now).filter((one) => one.kind === 'warning');
  return [...ready, ...warnings];
}
