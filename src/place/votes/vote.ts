import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { openSignIn } from '@/account/signIn/openSignIn';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';

import {
  type DestinationInteractionsData,
  interactions,
  invalidateDestinationInteractions,
  requestDestinationInteractions,
  type VoteType,
} from './destinationInteractions';
import { voteTexts } from './voteTexts';
import { sendOpinion, takeBackOpinion } from './sendOpinion';

/** The same vote once more takes it back. */
function withVote(
  data: DestinationInteractionsData,
  pressed: VoteType,
): DestinationInteractionsData {
  const userVote = data.userVote === pressed ? null : pressed;
  const moved = (vote: VoteType) => Number(userVote === vote) - Number(data.userVote === vote);
  return {
    ...data,
    userVote,
    upVotes: data.upVotes + moved('up'),
    downVotes: data.downVotes + moved('down'),
  };
}

/** Places whose vote is on its way. */
const sending = new Set<number>();

/** Shows at once, and goes back when it doesn't arrive. */
async function send(id: number, pressed: VoteType): Promise<void> {
  const before = interactions.state[id];
  if (!before || sending.has(id)) return;
  const voter = session.store.getState().user?.id;
  const put = (change: Partial<DestinationInteractionsData>) => {
    const now = interactions.state[id];
    // Another account has votes of its own.
    if (!now || session.store.getState().user?.id !== voter) return;
    invalidateDestinationInteractions(id);
    interactions.setState({ [id]: { ...now, ...change } });
  };
  const after = withVote(before, pressed);
  sending.add(id);
  put(after);
  try {
    const { up_votes_count: upVotes, down_votes_count: downVotes } = await sendOpinion(
      after.userVote
        ? apiFetchJSON(
            apiPath`/destinations/${id}/votes`,
            repeatable('POST', { destination_vote: { vote_type: after.userVote } }),
          )
        : takeBackOpinion(apiPath`/destinations/${id}/votes/0`),
    );
    if (upVotes !== undefined) put({ upVotes, downVotes });
    // It was taken back before, and the counts are older than that.
    else void requestDestinationInteractions(id);
  } catch (error) {
    console.warn('A vote was not sent:', error);
    const { upVotes, downVotes, userVote } = before;
    put({ upVotes, downVotes, userVote });
    dialog.notice(voteTexts.t('voting.error'));
  } finally {
    sending.delete(id);
  }
}

/** What was pressed is not to take back a vote from before. */
async function voteSignedIn(id: number, pressed: VoteType): Promise<void> {
  const { userVote } = await requestDestinationInteractions(id);
  if (userVote !== pressed) await send(id, pressed);
}

/** Votes need an account. Whoever has none is asked to sign in, and the vote goes on from there. */
export function vote(id: number, pressed: VoteType): void {
  const { user } = session.store.getState();
  if (user && !user.anonymous) return void send(id, pressed);
  openSignIn({ reason: 'vote_destination', onSuccess: () => void voteSignedIn(id, pressed) });
}
