import { createStateStore } from '@/core/tools/createStateStore';

/** What the bell tells of the downloads, which stand above the inbox. Their own room says it. */
export const bellDownloads = createStateStore(
  { hasAny: false, attentionCount: 0 },
  { name: 'bellDownloads' },
);

export function tellBell(hasAny: boolean, attentionCount: number): void {
  const before = bellDownloads.state;
  if (before.hasAny !== hasAny || before.attentionCount !== attentionCount)
    bellDownloads.replaceState({ hasAny, attentionCount });
}
