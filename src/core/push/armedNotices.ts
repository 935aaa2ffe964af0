import { clock } from '@/platform/clock/clock';
import { notices } from '@/platform/notices/notices';
import type { Notice } from '@/platform/notices/notices.types';

export type ArmedNotice = Notice & { at: number };

/** Notices that are still to ring are told apart by their ids. */
type IsMeant = (id: string) => boolean;

export async function cancelNotices(isMeant: IsMeant): Promise<void> {
  const ids = (await notices.scheduled()).filter(isMeant);
  await Promise.all(ids.map(notices.cancel));
}

/**
 * Arms notices in the place of those that are meant. The old ones go last: the phone may end the app
 * at any moment, and one too many is better than silence. Answers whether all could be armed.
 */
export async function replaceNotices(
  isMeant: IsMeant,
  next: readonly ArmedNotice[],
): Promise<boolean> {
  let isWhole = true;
  for (const notice of next) {
    // It has rung since it was asked for, and would ring again.
    if (notice.at <= clock.now()) continue;
    await notices.schedule(notice).catch((error) => {
      isWhole = false;
      console.warn('[Notices] could not arm', notice.id, error);
    });
  }
  const wanted = new Set(next.map(({ id }) => id));
  await cancelNotices((id) => isMeant(id) && !wanted.has(id));
  return isWhole;
}
