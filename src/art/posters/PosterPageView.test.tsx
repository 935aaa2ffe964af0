/*
 * Runs the whole poster page against a scripted backend and a clock that is moved by hand. One
 * case checks that existing posters mark the tutorial as seen, the other that a slow save can't
 * close a box opened after it. Both sign in first and use user 1 and trip 7, the ids in the
 * scripted paths.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { clock } from '@/platform/clock/clock';

import { PosterPageView } from './PosterPageView';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const BASE = '/users/1/user_trip_preferences/7';
/**
 * Moving the clock inside act lets React apply the state changes that the waiting work causes
 * before the test goes on.
 */
const letPass = (ms: number) => act(() => clock.advance(ms));
/**
 * No days and no way: with firstDay null the page stands for the whole trip.
 */
const trip = { name: 'Lisbon', way: [], days: [] };

test('who has posters already needs no tutorial for them', async () => {
  await session.signIn('token', { id: 1 });
  scriptBackend({
    [`GET ${BASE}/trip_summary_status`]: [200, { summaries: [{ id: 1 }], all_done: true }],
    [`GET ${BASE}/trip_summary_defaults`]: [200, {}],
    [`GET ${BASE}/trip_summary_style_preview`]: [200, {}],
  });
  // Checked before rendering, so that the later true can come from nothing but the page.
  expect(await seenTutorials.has('summary_page')).toBe(false);
  await render(<PosterPageView userId={1} tripId={7} firstDay={null} trip={trip} />);
  await letPass(1000);
  expect(await seenTutorials.has('summary_page')).toBe(true);
});

test('a change that is saved late does not close the box that is written in by then', async () => {
  await session.signIn('token', { id: 1 });
  let answer = (_: readonly [number, object]) => {};
  const late = new Promise<readonly [number, object]>((done) => (answer = done));
  scriptBackend({
    [`GET ${BASE}/trip_summary_status`]: [200, { summaries: [{ id: 1 }], all_done: true }],
    [`GET ${BASE}/trip_summary_defaults`]: [200, { title: 'Lisbon' }],
    [`GET ${BASE}/trip_summary_style_preview`]: [200, {}],
    [`PATCH ${BASE}/trip_summary_overrides`]: [late, [200, {}]],
  });
  await render(<PosterPageView userId={1} tripId={7} firstDay={null} trip={trip} />);
  await letPass(1000);
  const press = async (id: string) => {
    await fireEvent.press(screen.getByTestId(id));
    await letPass(1000);
  };
  const field = () => screen.queryByTestId('inline-area-editor-input');

  await press('itinerary-map-area-title');
  // This save hangs on the late answer. Closing by hand leaves it running behind the page.
  await press('inline-area-editor-save');
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await letPass(1000);
  expect(field()).toBeNull();
  await press('details-table-area-tips');
  await fireEvent.changeText(field()!, 'Bring a hat');
  // The title's save ends now, while the tips are being written. Its close must leave the open
  // sheet and the typed text alone.
  answer([200, {}]);
  await letPass(1000);
  await letPass(1000);
  expect(field()).toHaveProp('value', 'Bring a hat');
  // The second save gets an immediate answer and closes its own sheet, which shows that closing
  // after a save still works.
  await press('inline-area-editor-save');
  await letPass(1000);
  expect(field()).toBeNull();
});
