/*
 * Runs the safety card against a scripted backend and a clock that is moved by hand, so that
 * minutes of waiting pass at once. Each route has a list of answers that are used up in order,
 * which makes the number and order of requests part of what is tested. The cases cover the owner's
 * way from no report to a finished one, refusals, a saved copy and the view of strangers.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import * as address from '@/platform/sharing/openAddress';
import type { SafetyAlert } from '@/records/tripReports';
import type { TripCardPage } from '@/trips/cardPage.types';

import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { tipsToLines } from './tipsToLines';
import { TravelSafetyAlert } from './TravelSafetyAlert';

const BASE = '/users/3/user_trip_preferences/7';
const STATUS = `GET ${BASE}/safety_alert_status`;
const GENERATE = `POST ${BASE}/generate_safety_alert`;
/**
 * Its date lies far back, so this report never counts as made today and can be refreshed.
 * "extreme" is none of the known levels and must show as it came, while the second source must not
 * open.
 */
const done: SafetyAlert = {
  status: 'completed',
  generated_at: '2020-01-01T00:00:00Z',
  crime_level: 'moderate',
  disease_level: 'extreme',
  sources: [
    { title: 'News', url: 'https://news.example/1' },
    { title: 'Trap', url: 'javascript:alert(1)' },
  ],
};
const trip = { id: 7, type: 'user_trip', user_id: 3 };
const patch = jest.fn();
const own = {
  trip,
  isOwner: true,
  offline: false,
  today: localToday(),
  patch: patch as TripCardPage['patch'],
} as TripCardPage;
const refresh = () => screen.getByRole('button', { name: 'Refresh' });

// Items of a list get a bullet and lose their inner tags and line breaks, entities are decoded,
// and blank items or lines drop out. A script goes with its content, not just its tags.
test.each([
  ['<ul><LI>Keep <b>valuables</b>\nclose</li><li> </li></ul>', ['• Keep valuables close']],
  ['Drink water\n<p>Fish &amp; chips</p>\n\n', ['Drink water', 'Fish & chips']],
  ['<script>steal()</script>', []],
  [null, []],
])('the tips in %j', (tips, lines) => {
  expect(tipsToLines(tips)).toEqual(lines);
});

test('a report is asked for once, made anew and awaited ever more patiently', async () => {
  const { calls, names } = scriptBackend({
    [STATUS]: [
      [200, { status: 'not_available' }],
      [200, { status: 'pending' }],
      'lost',
      [200, done],
    ],
    [GENERATE]: [[200, { status: 'pending' }]],
  });
  const open = jest.spyOn(address, 'openAddress').mockResolvedValue();
  render(<TravelSafetyAlert page={own} />);
  await screen.findByText(/^Crime, health and tips/);
  fireEvent.press(refresh());
  await screen.findByText('Checking recent news…');
  expect(calls.at(-1)?.body).toEqual({ force: false });
  // By now there are four requests: the first status, the order for a report, a "pending" and a
  // lost one. The lost request does not end the waiting: the next one falls within the further 40
  // seconds and brings the report.
  await act(() => clock.advance(60_000));
  expect(names()).toHaveLength(4);
  await act(() => clock.advance(40_000));
  screen.getByText('Moderate');
  screen.getByText('extreme');
  expect(refresh()).toBeEnabled();
  // Only the finished report is handed to the page, and once: neither "not_available" nor
  // "pending" may overwrite what the page holds.
  expect(patch.mock.calls).toEqual([[{ safety_alert: done }]]);

  fireEvent.press(screen.getByText('News'));
  fireEvent.press(screen.getByText('Trap'));
  expect(open.mock.calls).toEqual([['https://news.example/1']]);
});

test('a report that is gone or refused leaves a way to a new one', async () => {
  // Four presses use up the four answers to `GENERATE`: a failure offers "Try again", the 429
  // leads back to the invitation, the 422 asks for a sign-in, and the last brings a report. That
  // one is dated by the test's clock, so it counts as made today.
  scriptBackend({
    [STATUS]: [
      [200, { status: 'pending' }],
      [200, { status: 'not_available' }],
    ],
    [GENERATE]: [
      [500],
      [429],
      [422, { error: 'Three reports a month', upgrade_required: true }],
      [200, { ...done, generated_at: new Date(clock.now()).toISOString() }],
    ],
  });
  render(<TravelSafetyAlert page={own} />);
  await screen.findByText('Checking recent news…');
  expect(refresh()).toBeDisabled();
  await act(() => clock.advance(10_000));
  expect(refresh()).toBeEnabled();
  fireEvent.press(refresh());
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText(/^Crime, health and tips/);
  fireEvent.press(refresh());
  // Nobody is signed in here.
  await screen.findByText('Sign in');
  fireEvent.press(refresh());
  await screen.findByText('Refreshed today');
  expect(refresh()).toBeDisabled();
  // The page stays open over night.
  screen.rerender(<TravelSafetyAlert page={{ ...own, today: dateAfter(own.today, 1)! }} />);
  expect(refresh()).toBeEnabled();
});

test('the report of a saved copy shows until there is a newer one', async () => {
  scriptBackend({ [STATUS]: ['lost', [200, { ...done, crime_level: 'high' }]] });
  const saved = { ...own, trip: { ...trip, safety_alert: done } } as TripCardPage;
  // The first round loses its request and keeps the saved level, the second replaces it with
  // "High". Both must show "Moderate" before any answer is in, and unmounting lets the second
  // start from the saved copy again.
  for (const level of ['Moderate', 'High']) {
    render(<TravelSafetyAlert page={saved} />);
    screen.getByText('Moderate');
    await act(async () => undefined);
    await screen.findByText(level);
    screen.unmount();
  }
});

test('strangers see the report that was shared, and nothing to refresh', () => {
  const { names } = scriptBackend();
  // Without `isOwner` the card relies on the report in the trip alone: a finished one shows, a
  // pending one renders nothing, and the empty list of names proves that no request went out.
  const page = (safety_alert: SafetyAlert) =>
    ({ trip: { ...trip, type: 'public_trip', safety_alert }, isOwner: false }) as TripCardPage;
  const { rerender } = render(<TravelSafetyAlert page={page(done)} />);
  screen.getByText('Moderate');
  expect(screen.queryByRole('button')).toBeNull();
  rerender(<TravelSafetyAlert page={page({ status: 'pending' })} />);
  expect(screen.toJSON()).toBeNull();
  expect(names()).toEqual([]);
});
