import type { PaintingStatus } from '@/records/styledMap';

export type TileState = 'locked' | 'open' | 'busy' | 'failed' | 'ready';

interface Facts {
  isLocked: boolean;
  isBusy: boolean;
}

/** What a style has come to, by its pictures. One that failed spoils the others: a style is whole. */
export function tileStateOf(
  pictures: readonly { status: PaintingStatus }[],
  { isLocked, isBusy }: Facts,
): TileState {
  if (isLocked) return 'locked';
  if (isBusy) return 'busy';
  if (pictures.some(({ status }) => status === 'failed')) return 'failed';
  return pictures.length ? 'ready' : 'open';
}
