import { useCallback, useEffect, useState } from 'react';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import type { DestinationComment } from '@/records/opinion';

import {
  invalidateDestinationInteractions,
  requestDestinationInteractions,
} from '../votes/destinationInteractions';
import { type OpinionAnswer, sendOpinion, takeBackOpinion } from '../votes/sendOpinion';
import { commentTexts } from './commentTexts';

/** Null when they can't be had now. */
const fetchComments = (path: string): Promise<DestinationComment[] | null> =>
  apiFetchJSON<{ comments?: DestinationComment[] } | null>(path).then(
    (answer) => answer?.comments ?? [],
    (error) => {
      console.warn('Failed to fetch comments:', error);
      return null;
    },
  );

/** What travellers say of a place, and the traveller's own part in it. */
export function useThread(placeId: number) {
  const [comments, setComments] = useState<DestinationComment[] | null>(null);
  const [hasFailed, setFailed] = useState(false);
  const [loads] = useState(() => latest());
  const path = apiPath`/destinations/${placeId}/comments`;

  /** Those that are shown stay while newer ones are on their way. */
  const load = useCallback(() => {
    const isCurrent = loads.begin();
    return fetchComments(path).then((found) => {
      if (!isCurrent()) return;
      if (found) setComments(found);
      setFailed(!found);
    });
  }, [loads, path]);
  useEffect(() => {
    void load();
    return loads.cancel;
  }, [load, loads]);

  /** Answers whether it has arrived. What was written is kept until then. */
  async function change(call: Promise<OpinionAnswer | null>): Promise<boolean> {
    try {
      await sendOpinion(call);
    } catch (error) {
      dialog.notice(commentTexts.t('comments.error'), failureOf(error).message ?? undefined);
      return false;
    }
    invalidateDestinationInteractions(placeId);
    void requestDestinationInteractions(placeId);
    await load();
    return true;
  }
  const pathOf = ({ id }: DestinationComment) => path + apiPath`/${id}`;
  const add = (destination_comment: object) => change(postOnce(path, { destination_comment }));

  return {
    /** Null until they have come. */
    comments,
    hasFailed,
    load,
    post: (body: string) => add({ body }),
    reply: (to: DestinationComment, body: string) => add({ body, parent_id: to.id }),
    edit: (comment: DestinationComment, body: string) =>
      change(apiFetchJSON(pathOf(comment), repeatable('PATCH', { destination_comment: { body } }))),
    remove: (comment: DestinationComment) => change(takeBackOpinion(pathOf(comment))),
  };
}

export type Thread = ReturnType<typeof useThread>;
