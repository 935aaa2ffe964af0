import { createStateStore } from '@/core/tools/createStateStore';

import { noteWatchers } from './lastWatchers';
import type { WatchEvent } from './watchEvent';

export interface WatchNews {
  key: string;
  createdAt: number;
  /** "raised" can still be taken back. */
  state: 'raised' | 'sending' | 'waiting' | 'sent' | 'refused';
  /** How many people were told, where the backend has said so. */
  watchers?: number | null;
  event: WatchEvent;
}

type Kind = WatchEvent['kind'];

/** What has become of the newest event of each kind and trip. Whoever follows it shows it. */
export const watchNews = createStateStore<Partial<Record<string, WatchNews>>>(
  {},
  { name: 'watchNews' },
);

const nameOf = (kind: Kind, tripId: number) => `${kind} ${tripId}`;

/** Views hand over the state that they follow. */
export const newsOf = (kind: Kind, tripId: number, news = watchNews.getState()): WatchNews | null =>
  news[nameOf(kind, tripId)] ?? null;

export function tell(event: WatchEvent, state: WatchNews['state'], watchers?: number | null): void {
  const { kind, tripId, client_key: key, createdAt } = event;
  if (watchers != null) noteWatchers(tripId, watchers);
  const known = newsOf(kind, tripId);
  if (known && known.key !== key && known.createdAt > createdAt) return;
  watchNews.setState({ [nameOf(kind, tripId)]: { key, createdAt, state, watchers, event } });
}

/** Whoever has called for help since then no longer says that all is well. */
export const hasCalledSince = (tripId: number, at: number): boolean =>
  (newsOf('sos', tripId)?.createdAt ?? 0) > at;

export const forgetNews = (kind: Kind, tripId: number): void =>
  watchNews.setState({ [nameOf(kind, tripId)]: undefined });

const isOver = (news: WatchNews | null): boolean =>
  news?.state === 'sent' || news?.state === 'refused';

/** Its traveller has heard of it. What is still on its way stays. */
export function forgetEnded(kind: Kind, tripId: number): void {
  if (isOver(newsOf(kind, tripId))) forgetNews(kind, tripId);
}
