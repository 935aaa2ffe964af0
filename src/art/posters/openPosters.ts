import { apiPath } from '@/core/client/path';
import { pushOnce } from '@/core/ui/pushOnce';

/** Where a traveller makes posters of a trip of theirs, or of one day of it. */
export function openPosters({ id }: { id: number }, dayId?: number | null): void {
  const page = apiPath`/user-trip/${id}/generate-summary`;
  pushOnce(dayId ? `${page}?day=${dayId}` : page);
}
