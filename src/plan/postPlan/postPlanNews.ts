import type { PostPlanRun } from '@/records/trip';
import { isRun, isRunning } from '@/trips/facts/planRun';

import { changedDays, type ChangedDays, isNewer, transition } from './postPlanRun';
import {
  asCard,
  asOutcome,
  asPill,
  PILL_MS,
  type PostPlanMemory,
  type PostPlanNews,
  timed,
} from './postPlanState';

const seenBefore = (run: PostPlanRun): PostPlanMemory['dayUpdates'] =>
  new Map([...changedDays(run)].map(([day, keys]) => [day, { keys, seq: 0 }]));

function marked(memory: PostPlanMemory, days: ChangedDays): PostPlanMemory {
  if (!days.size) return memory;
  const dayUpdates = new Map(memory.dayUpdates);
  let { changes } = memory;
  for (const [day, keys] of days) {
    const before = dayUpdates.get(day)?.keys ?? [];
    dayUpdates.set(day, { keys: [...new Set([...before, ...keys])], seq: ++changes });
  }
  return { ...memory, dayUpdates, changes };
}

function awaiting(memory: PostPlanMemory, awaited: readonly PostPlanNews[]): PostPlanMemory {
  const days = new Set(awaited.flatMap((news) => [...news.days.keys()]));
  return { ...memory, awaited, reloadingDays: [...days].sort((a, b) => a - b) };
}

function told(memory: PostPlanMemory, news: PostPlanNews, now: number): PostPlanMemory {
  if (!memory.open) return memory;
  const next = marked(memory, news.days);
  // The reload itself, or another answer, may have brought a newer snapshot.
  if (memory.held !== news.run) return next;
  const shown = timed({ ...next, run: news.run }, now);
  return news.ended ? { ...shown, ...asOutcome() } : shown;
}

/**
 * What a snapshot changes that was asked for (`polled`) or came with the trip's record. With `news`
 * the trip has to be loaded again; then they have `arrived`.
 */
export function taken(
  memory: PostPlanMemory,
  run: PostPlanRun | null | undefined,
  { polled, now }: { polled: boolean; now: number },
): { next: PostPlanMemory; news?: PostPlanNews } {
  const { held, watched, overruled } = memory;
  if (!memory.open || !isRun(run) || (polled && overruled.includes(run.run_id)))
    return { next: memory };
  const isSame = held?.run_id === run.run_id;
  const holding = { ...memory, held: run };
  const watching = { ...holding, watched: [...watched, run.run_id] };
  const reload = (from: PostPlanMemory, news: PostPlanNews) => ({
    next: awaiting(from, [...memory.awaited, news]),
    news,
  });

  if (held && !isNewer(held, run)) {
    if (polled || isSame) return { next: memory };
    const ruled = { ...holding, run, overruled: [...overruled, held.run_id] };
    return { next: timed(ruled, now) };
  }
  if (isSame) {
    const { days, finished } = transition(held, run);
    const news = { run, days, ended: finished && watched.includes(run.run_id) };
    const isOld = polled && (days.size > 0 || finished);
    return isOld ? reload(holding, news) : { next: told(holding, news, now) };
  }
  const isWorking = isRunning(run, now);
  if (polled && held && watched.includes(held.run_id) && !isWorking)
    return reload(watching, { run, days: changedDays(run), ended: true });
  const next = isWorking
    ? timed({ ...watching, run, dayUpdates: seenBefore(run), ...asCard }, now)
    : timed({ ...holding, run }, now);
  return polled ? reload(next, { run, days: new Map(), ended: false }) : { next };
}

/** The trip was loaded again. */
export function arrived(memory: PostPlanMemory, news: PostPlanNews, now: number): PostPlanMemory {
  const others = memory.awaited.filter((one) => one !== news);
  return told(awaiting(memory, others), news, now);
}

/**
 * Tells what a run did while nobody looked. Who goes from day to day sees one announcement, which
 * began at `since`, and not a new one on each of them.
 */
export function announced(
  memory: PostPlanMemory,
  run: PostPlanRun,
  since: number,
  now: number,
): PostPlanMemory {
  if (!memory.open || memory.held?.run_id !== run.run_id) return memory;
  const left = since + PILL_MS - now;
  return { ...memory, dayUpdates: seenBefore(run), ...(left > 0 && asPill(left)) };
}
