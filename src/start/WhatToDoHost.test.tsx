import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { type TutorialState, tutorialState } from '@/core/tutorials/tutorialState';
import { whatToDoClock } from '@/companion/whatToDo/whatToDoClock';
import { clock } from '@/platform/clock/clock';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { noteTouch } from './untouched';
import { WhatToDoHost } from './WhatToDoHost';

const DAY = 86_400_000;
const LIST = '/users/1/user_trip_preferences';
const pass = (ms: number) => act(() => clock.advance(ms));

/** The date in so many days. */
const on = (days: number) => dateAfter(localToday(), days);
const trip = (id: number, from: number, to: number) => ({
  id,
  name: `Trip ${id}`,
  from_date: on(from),
  to_date: on(to),
});

test('suggests the trip that has a day today, once a week, and steps aside for a tutorial', async () => {
  await whatToDoClock.isDue();
  await clock.advance(7 * DAY);
  const [past, empty, today, later] = [
    trip(1, -9, -5),
    trip(2, 0, 1),
    trip(3, -1, 1),
    trip(4, 0, 2),
  ];
  const withDays = (one: object) => ({
    ...one,
    day_itineraries: [0, 1, 2].map((i) => ({ id: i, day_index: i })),
  });
  const { names } = scriptBackend({
    [`GET ${LIST}`]: [200, { trips: [past, empty, today, later] }],
    [`GET ${LIST}/2`]: 'lost',
    [`GET ${LIST}/3`]: [200, withDays(today)],
    [`GET ${LIST}/4`]: [200, withDays(later)],
  });
  session.store.setState({ user: { id: 1 }, isLoading: false });
  const push = jest.spyOn(router, 'push').mockImplementation();

  render(<WhatToDoHost />);
  await pass(1000);
  await screen.findByText('What to do today?');
  expect(names()).not.toContain(`GET ${LIST}/1`);

  act(() =>
    tutorialState.replaceState({ answer: () => undefined, on: '/' } satisfies TutorialState),
  );
  await pass(1000);
  expect(screen.queryByText('What to do today?')).toBeNull();
  act(() => tutorialState.replaceState(null));
  await pass(1000);
  fireEvent.press(await screen.findByText('Trip 3 — today'));
  await pass(1000);
  expect(push).toHaveBeenCalledWith('/user-trip/3');

  screen.unmount();
  await clock.advance(6 * DAY);
  expect(await whatToDoClock.isDue()).toBe(false);
  await clock.advance(DAY);
  expect(await whatToDoClock.isDue()).toBe(true);
});

test('whoever has begun something at this start isn’t asked', async () => {
  await clock.advance(7 * DAY);
  scriptBackend({ [`GET ${LIST}`]: [200, { trips: [] }] });
  render(<WhatToDoHost />);
  noteTouch();
  await pass(1000);
  expect(screen.queryByText('What to do today?')).toBeNull();
  expect(await whatToDoClock.isDue()).toBe(true);
});
