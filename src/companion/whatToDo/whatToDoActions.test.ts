/*
 * Checks how sharing treats public and private trips, and what remains to be offered without a
 * network.
 */
import { router } from 'expo-router';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { shareText } from '@/platform/sharing/shareText';
import type { TripListItem } from '@/records/trip';

import { actionsFor, whatToDoActions } from './whatToDoActions';

// Answers as if the text had been handed on, so nothing falls back to another way of sharing.
jest.mock('@/platform/sharing/shareText', () => ({ shareText: jest.fn(async () => true) }));

const trip = { id: 7, name: 'Rome', share_token: 'abc' } as TripListItem;

test('sharing hands on the link of a public trip, and makes none public', () => {
  const { names } = scriptBackend({});
  const push = jest.spyOn(router, 'push').mockImplementation();
  const { run } = whatToDoActions.find(({ id }) => id === 'shareTrip')!;
  run({ trips: [{ ...trip, is_public: true }], today: null, isOnline: true });
  expect(shareText).toHaveBeenCalledWith(expect.stringContaining('/public_trips/abc'), 'Rome');
  expect(push).not.toHaveBeenCalled();
  // The token alone is not enough: a private trip leads to My Trips, and the count below stays at
  // the one share from before.
  run({ trips: [{ ...trip, is_public: false }], today: null, isOnline: true });
  expect(push).toHaveBeenCalledWith('/(tabs)/my-trips');
  expect(names()).toEqual([]);
  expect(shareText).toHaveBeenCalledTimes(1);
});

test('without a network, nothing is offered that needs one', () => {
  // With this trip, planTrip and generateSummary would meet their own conditions; they are missing
  // from the result only because they lack worksOffline.
  const now = { trips: [trip], today: trip, isOnline: false };
  expect(actionsFor(now).map(({ id }) => id)).toEqual(['todayTrip', 'translatePhoto']);
});
