/*
 * Loads the comments of a place and offers the ways to change them. Posting, replying, editing and
 * removing all pass through change, which waits for the answer, renews the counts, reloads the
 * thread and answers true; a failure opens a dialog and answers false. The list is not altered by
 * hand, so a change shows when the reload brings it.
 */
import { apiFetchJSON } from '@/core/client/apiFetch';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { useLoaded } from '@/core/client/useLoaded';
import { dialog } from '@/core/ui/dialog';
import type { DestinationComment } from '@/records/opinion';

import {
  invalidateDestinationInteractions,
  requestDestinationInteractions,
} from '../votes/destinationInteractions';
import { type OpinionAnswer, sendOpinion, takeBackOpinion } from '../votes/sendOpinion';
import { commentTexts } from './commentTexts';

/**
 * An empty answer, or one without comments, becomes an empty array, which the page tells apart
 * from undefined.
 */
const fetchComments = async (path: string): Promise<DestinationComment[]> =>
  (await apiFetchJSON<{ comments?: DestinationComment[] } | null>(path))?.comments ?? [];

/** What travellers say of a place, and the traveller's own part in it. */
export function useThread(placeId: number) {
  const path = apiPath`/destinations/${placeId}/comments`;
  const { data: comments, error, refresh, retry } = useLoaded(fetchComments, path);

  /** Answers whether it has arrived. What was written is kept until then. */
  async function change(call: Promise<OpinionAnswer | null>): Promise<boolean> {
    try {
      await sendOpinion(call);
    } catch (error) {
      dialog.notice(commentTexts.t('comments.error'), getNetworkErrorMessage(error, ''));
      return false;
    }
    // The old counts are dropped before new ones are asked for. That request is not awaited, but
    // the reload is, so a form stays busy until the thread has been fetched again.
    invalidateDestinationInteractions(placeId);
    void requestDestinationInteractions(placeId);
    await refresh();
    return true;
  }
  const pathOf = ({ id }: DestinationComment) => path + apiPath`/${id}`;
  const add = (destination_comment: object) => change(postOnce(path, { destination_comment }));

  return {
    /** Undefined until they have come. */
    comments,
    hasFailed: !!error,
    load: retry,
    post: (body: string) => add({ body }),
    // The parent is the very comment that was answered, even if that is a reply itself: answering
    // comment 2 sends parent_id 2.
    reply: (to: DestinationComment, body: string) => add({ body, parent_id: to.id }),
    edit: (comment: DestinationComment, body: string) =>
      change(apiFetchJSON(pathOf(comment), repeatable('PATCH', { destination_comment: { body } }))),
    remove: (comment: DestinationComment) => change(takeBackOpinion(pathOf(comment))),
  };
}

export type Thread = ReturnType<typeof useThread>;
