import { session } from '@/core/session/session';
import { stillWanted } from '@/core/tools/leaving';
import type { BookingDocument } from '@/records/trip';
import type { KnownTrip } from '@/records/tripAddress';
import { mayComeLater } from '@/saving/download/tripDownload';

import { bookingPaper } from './documents/bookingPaper';
import { ensureLocalDocument } from './documents/localDocument';
import { tripDocuments } from './documents/tripDocuments';
import { keptExpenses } from './expenses/keptExpenses';

/**
 * Brings what the traveller keeps with a trip that is saved for the way, whichever phone it was added
 * on. One paper that can't be had keeps no other back; then it fails, so that the rest is asked for
 * again.
 */
export async function bringPapers(
  { id, userId }: KnownTrip,
  booked?: readonly BookingDocument[] | null,
): Promise<void> {
  if (!userId || userId !== session.store.getState().user?.id) return;
  const isWanted = stillWanted();
  const of = { userId, tripId: id };
  const errors: unknown[] = [];
  const orNote = <T>(work: Promise<T>) => work.catch((error: unknown) => void errors.push(error));

  await orNote(keptExpenses.bring({ id, type: 'user_trip', userId }));
  const own = (await orNote(tripDocuments.list(of))) ?? [];
  const tickets = (booked ?? []).map(bookingPaper).filter(({ file_url: file }) => file);
  for (const paper of [...own, ...tickets])
    if (isWanted()) await orNote(ensureLocalDocument(of, paper));
  if (errors.length && isWanted()) throw errors.find(mayComeLater) ?? errors[0];
}
