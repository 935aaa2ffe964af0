/*
 * Checks the badge helpers directly and the Opinions tree against a scripted backend. Time is
 * moved by hand: show and press advance the clock so that answers can come in, while a bare
 * fireEvent.press needs its own pass afterwards. Where a route lists several answers, they are
 * used up in order, one for each request. The tests start with user 101 signed in, and the state
 * is cleared after each of them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { LOCALE_CODES } from '@/core/texts/locales';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import type { DestinationComment } from '@/records/opinion';
import type { User } from '@/records/user';

import { BADGE_KEYS, badgeKeyForLabel, badgeSegments, badgeText, toggleBadge } from './badges';
import { Opinions } from './Opinions';
import { recommendationTexts } from './recommendationTexts';

const pass = (ms = 400) => act(() => clock.advance(ms));
const field = (name: string) => screen.getByLabelText(name);
async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });
  await pass();
}
/**
 * DialogHost stands beside the page because failures are told in dialogs, which the tests read and
 * close with OK.
 */
const page = (props: Partial<Parameters<typeof Opinions>[0]>) => (
  <>
    <Opinions stop={{ id: 7, trip_day_destination_id: 70 }} {...props} />
    <DialogHost />
  </>
);
async function show(props: Partial<Parameters<typeof Opinions>[0]>) {
  render(page(props));
  await pass();
}
/**
 * An anonymous user gets a token too, so it is the flag on the user that makes a guest.
 */
const signIn = (user: Partial<User> | null) =>
  act(() => session.store.setState({ token: user && 't', user: user as User | null }));

/**
 * The comment count for place 7 grows with each request: the first answer says 1, the second 2. A
 * count of 2 on the page therefore proves that it was asked for again.
 */
const BULK = {
  'GET /destinations/bulk_votes': Array.from({ length: 9 }, () => [200, {}] as const),
  'GET /destinations/bulk_comment_counts': Array.from(
    { length: 9 },
    (_, i) => [200, { comment_counts: { 7: i + 1 } }] as const,
  ),
};
/**
 * The writer follows from the id: comment 1 is by user 101, the one signed in by default, and
 * comment 2 by user 102.
 */
const comment = (id: number, more: Partial<DestinationComment>): DestinationComment => ({
  id,
  body: `Words ${id}`,
  user_id: 100 + id,
  user_name: `Traveller ${id}`,
  created_at: '2026-05-04T10:00:00Z',
  ...more,
});

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  signIn({ id: 101, anonymous: false });
});
afterEach(() => signIn(null));

describe('badges', () => {
  test('no two of them share a label in any languages, and every label fits into brackets', () => {
    for (const key of BADGE_KEYS)
      for (const locale of LOCALE_CODES) {
        const label = recommendationTexts.rows[badgeText(key)][locale] as string;
        // If two badges shared a label, the map would keep the later key and the earlier badge
        // would fail here. The label is compared along with the key so that a failure names it.
        expect([label, badgeKeyForLabel(label)]).toEqual([label, key]);
        // The three parts are 'Go', the label and 'now'. An empty label or one with a line break
        // would not match as a badge and would leave a single part.
        expect(badgeSegments(`Go [${label}] now`)).toHaveLength(3);
      }
  });

  test('a badge comes and goes without a trace, and never makes a text too long', () => {
    const two = toggleBadge(toggleBadge('My words', 'Indoors'), 'Romantic');
    expect(two).toBe('[Romantic] [Indoors] My words');
    // The one space after the removed badge goes with it, so no double space is left between
    // '[Romantic]' and 'My words'.
    expect(toggleBadge(two, 'Indoors')).toBe('[Romantic] My words');
    expect(toggleBadge(toggleBadge('', 'Indoors'), 'Indoors')).toBe('');
    // '[Indoors] ' adds 10 characters, which makes 507. That is over the limit, so the text comes
    // back unchanged.
    const long = 'x'.repeat(497);
    expect(toggleBadge(long, 'Indoors')).toBe(long);
  });
});

test('a reply that is refused or lost keeps its words and says why, and one that arrives counts at once', async () => {
  const thread = [comment(1, { body: '[Romántico] Al atardecer', replies: [comment(2, {})] })];
  const backend = scriptBackend({
    ...BULK,
    'GET /destinations/7/comments': [
      [200, { comments: thread }],
      [200, { comments: [...thread, comment(3, {})] }],
    ],
    'POST /destinations/7/comments': [
      [422, { errors: ['Too rude', 'Too loud'] }],
      'lost',
      [200, { success: true }],
    ],
  });
  await show({});
  await press(/comment/i);
  // The badge to choose, and the one that was chosen in Spanish.
  expect(screen.getAllByText('Romantic')).toHaveLength(2);
  // Only comment 1 belongs to the signed-in user, so only one menu is expected although two
  // comments show.
  expect(screen.getAllByRole('button', { name: 'Your comment: more' })).toHaveLength(1);
  // Index 1 is the button of the nested comment 2, which is why parent_id is expected to be 2 at
  // the end.
  fireEvent.press(screen.getAllByRole('button', { name: 'Reply' })[1]);
  fireEvent.changeText(field('Your reply'), 'When?');
  // The form for new comments comes first on the page, so the reply's own Post button is at index
  // 1.
  fireEvent.press(screen.getAllByRole('button', { name: 'Post' })[1]);
  await pass();
  screen.getByText('Too rude, Too loud');
  await press('OK');
  fireEvent.press(screen.getAllByRole('button', { name: 'Post' })[1]);
  await pass();
  screen.getByText(/internet connection/);
  expect(field('Your reply').props.value).toBe('When?');
  await press('OK');
  fireEvent.press(screen.getAllByRole('button', { name: 'Post' })[1]);
  await pass();
  expect(screen.queryByLabelText('Your reply')).toBeNull();
  // These words stand only in the second answer of the thread, so finding them proves the reload
  // after the reply had arrived.
  screen.getByText('Words 3');
  await pass();
  screen.getByText('2 comments');
  const sent = backend.calls.filter(({ name }) => name.startsWith('POST'));
  // The first two calls were the refused and the lost one; index 2 is the reply that arrived, with
  // the words typed once at the start.
  expect(sent[2].body).toMatchObject({ destination_comment: { body: 'When?', parent_id: 2 } });
});

test('guests read, and are asked to sign in before they write', async () => {
  signIn({ id: 5, anonymous: true });
  // A deleted comment that has replies keeps its place in the list, so that the reply below it can
  // still be read.
  const deleted = comment(1, { deleted: true, body: '', replies: [comment(2, {})] });
  scriptBackend({ ...BULK, 'GET /destinations/7/comments': [200, { comments: [deleted] }] });
  await show({ commentsOpen: true });
  screen.getByText('This comment was deleted');
  screen.getByText('Words 2');
  screen.getByRole('button', { name: 'Sign in' });
  expect(screen.queryByRole('button', { name: /Reply|Post|more/ })).toBeNull();
});

test('a note that could not be taken back is kept, and belongs to its own stop', async () => {
  const path = 'PATCH /user_day_itineraries/3/destinations/70/recommendation';
  // The second answer holds no creator_note, so recommend falls back to the wanted one, the empty
  // string that the editor then shows.
  scriptBackend({ ...BULK, [path]: ['lost', [200, { creator_recommended: false }]] });
  const stop = {
    id: 7,
    trip_day_destination_id: 70,
    creator_recommended: true,
    creator_note: 'Go',
  };
  await show({ stop, dayId: 3 });
  const open = async () => {
    fireEvent.press(screen.getByTestId('destination-recommend-btn'));
    await pass();
  };
  const note = () => screen.getByTestId('creator-recommendation-note').props.value;
  await open();
  await press('Stop recommending');
  expect(note()).toBe('Go');
  await press('Stop recommending');
  expect(note()).toBe('');
  // The stop prop still says recommended; the button goes because Opinions prefers what was saved.
  expect(screen.queryByText('Stop recommending')).toBeNull();

  // The new ids change the key in Opinions, so everything starts afresh: the editor is closed, and
  // the note is 'Go' from the stop again, not the emptied one.
  screen.rerender(page({ stop: { ...stop, id: 8, trip_day_destination_id: 71 }, dayId: 3 }));
  await pass();
  expect(screen.queryByTestId('creator-recommendation-note')).toBeNull();
  await open();
  expect(note()).toBe('Go');

  // Others read it.
  screen.rerender(page({ stop: { ...stop, id: 8 } }));
  await pass();
  screen.getByText('Go');
});
