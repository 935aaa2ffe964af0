/*
 * Runs votes and their look-ups against a scripted backend and a clock moved by hand. `load` fills
 * the store, `vote` changes it at once, and `settle` lets the answer arrive, so a test can look at
 * the state before and after the backend has spoken. The store and its cache live in the module
 * and are not rebuilt for a test.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { interactions, requestDestinationInteractions } from './destinationInteractions';
import { vote } from './vote';

const VOTES = 'GET /destinations/bulk_votes';
const COUNTS = 'GET /destinations/bulk_comment_counts';
const entry = (up: number, down: number, own?: string) => ({
  up_votes_count: up,
  down_votes_count: down,
  current_user_vote: own ? { vote_type: own } : null,
});
const votes = (id: number, ...numbers: Parameters<typeof entry>) =>
  [200, { votes: { [id]: entry(...numbers) } }] as const;
const counts = (id: number, count: number) => [200, { comment_counts: { [id]: count } }] as const;

async function load(id: number) {
  const answer = requestDestinationInteractions(id);
  // Look-ups are gathered behind a timer of zero length, so nothing is sent until the clock is
  // moved, even by 0.
  await clock.advance(0);
  return answer;
}
/**
 * A changed id is what empties the store. With `anonymous` false, `vote` sends directly and
 * doesn't open the sign-in.
 */
const beUser = (id: number) =>
  session.store.setState({ token: `t${id}`, user: { id, anonymous: false } });
const settle = () => clock.advance(10);

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  beUser(1);
});

test('a day asks for all its stops at once, for no place twice, and for none without an id', async () => {
  const bulk = (answer: object) => Array.from({ length: 3 }, () => [200, answer] as const);
  const backend = scriptBackend({ [VOTES]: bulk({}) as never, [COUNTS]: bulk({}) as never });
  const ids = Array.from({ length: 120 }, (_, i) => i + 1);
  // The second 1 and 2 join the requests already waiting, and 0, -3 and 2.5 are answered with
  // zeros without a request.
  const all = [...ids, 1, 2, 0, -3, 2.5].map(requestDestinationInteractions);
  await clock.advance(0);
  await Promise.all(all);
  const asked = backend.calls.map(({ url }) => url.searchParams.get('ids')!.split(',').length);
  // 120 ids in chunks of 50 make 50, 50 and 20, once for the votes and once for the comment
  // counts.
  expect(asked.sort()).toEqual([20, 20, 50, 50, 50, 50]);
});

test('the same vote once more takes it back, and the other one takes its place', async () => {
  const backend = scriptBackend({
    [VOTES]: votes(201, 4, 2),
    [COUNTS]: counts(201, 3),
    'POST /destinations/201/votes': [
      [200, { success: true, up_votes_count: 5, down_votes_count: 2 }],
      [200, { success: true, up_votes_count: 4, down_votes_count: 3 }],
    ],
    'DELETE /destinations/201/votes/0': [
      200,
      { success: true, up_votes_count: 4, down_votes_count: 2 },
    ],
  });
  await load(201);
  const press = async (type: 'up' | 'down') => {
    vote(201, type);
    // A second tap before the answer doesn't count.
    vote(201, type);
    // Read before the clock moves, so these are the numbers shown ahead of the answer.
    const { upVotes, downVotes, userVote } = interactions.state[201]!;
    await settle();
    return [upVotes, downVotes, userVote];
  };
  expect(await press('up')).toEqual([5, 2, 'up']);
  expect(await press('up')).toEqual([4, 2, null]);
  expect(await press('down')).toEqual([4, 3, 'down']);
  // The first two calls are the look-ups of `load`. Six taps leave three requests, because a place
  // whose vote is on its way takes no other.
  expect(backend.names().slice(2)).toEqual([
    'POST /destinations/201/votes',
    'DELETE /destinations/201/votes/0',
    'POST /destinations/201/votes',
  ]);
});

test.each([
  ['is refused', [200, { success: false }] as const],
  ['is lost', 'lost' as const],
])('a vote that %s leaves everything as it was', async (_, answer) => {
  scriptBackend({
    [VOTES]: votes(202, 4, 2, 'down'),
    [COUNTS]: counts(202, 3),
    'POST /destinations/202/votes': answer as never,
  });
  const before = await load(202);
  vote(202, 'up');
  // From 4 up and 2 down with an own down vote, pressing up moves one vote across: 5 and 1.
  expect(interactions.state[202]).toMatchObject({ upVotes: 5, downVotes: 1 });
  await settle();
  expect(interactions.state[202]).toEqual(before);
});

test('a failed look-up is asked for again, so that a vote from before can be taken back', async () => {
  const backend = scriptBackend({
    [VOTES]: [[503], votes(203, 4, 2, 'up')],
    [COUNTS]: [counts(203, 3), counts(203, 3)],
  });
  // The votes failed and the comments did not, so only the comment count is real and the rest
  // falls back to zero. Such a half answer isn't marked as heard.
  expect(await load(203)).toEqual({ upVotes: 0, downVotes: 0, userVote: null, commentCount: 3 });
  expect(await load(203)).toMatchObject({ upVotes: 4, userVote: 'up' });
  await load(203);
  // Two look-ups of two requests each; the third `load` is served from the store, since the second
  // was whole.
  expect(backend.calls).toHaveLength(4);
});

test('another account never sees the votes of the one before, also when they come late', async () => {
  let answer!: (reply: readonly [number, unknown]) => void;
  // The second votes reply is held back until `answer` is called, by which time the account has
  // changed.
  scriptBackend({
    [VOTES]: [votes(204, 1, 0, 'up'), new Promise((done) => (answer = done)), votes(205, 1, 0)],
    [COUNTS]: [counts(204, 0), counts(205, 0), counts(205, 0)],
  });
  await load(204);
  const late = requestDestinationInteractions(205);
  await clock.advance(0);
  beUser(2);
  expect(interactions.state).toEqual({});
  await load(205);
  answer(votes(205, 1, 0, 'up'));
  // The late request still resolves for whoever waits for it, but it is no longer the one in
  // flight for 205, so its 'up' never reaches the store.
  await late;
  expect(interactions.state[205]).toMatchObject({ upVotes: 1, userVote: null });
});
