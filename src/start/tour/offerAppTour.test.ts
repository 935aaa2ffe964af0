import { scriptBackend } from '@/core/client/scriptedBackend';
import { tourState } from '@/core/tours/tourState';
import { dialog } from '@/core/ui/dialog';
import { seenTours } from '@/core/tours/seenTours';
import * as screen from '@/core/ui/shownPath';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { noteTouch } from '../untouched';
import { offerAppTour } from './offerAppTour';

const trips = [{ preference: { share_token: 'abc' } }];
beforeEach(() => void scriptBackend({ 'GET /api/featured_trips': [200, trips] }));
afterEach(async () => {
  tourState.replaceState(null);
  await kv.remove('tutorial_seen_v1_app_tour');
});

test('the tour is offered once nothing else is asked', async () => {
  let answer = () => {};
  const answered = new Promise<void>((done) => (answer = done));
  jest.spyOn(dialog, 'answered').mockReturnValue(answered);
  void offerAppTour();
  await clock.advance(1000);
  expect(tourState.state).toBeNull();
  answer();
  await clock.advance(0);
  expect(tourState.state).not.toBeNull();
});

test.each([
  ['has come by a link', () => jest.spyOn(screen, 'shownPath').mockReturnValue('/public-trip/abc')],
  ['has begun to write', noteTouch],
])('whoever %s gets it at a later start', async (_, begin) => {
  begin();
  await offerAppTour();
  expect(tourState.state).toBeNull();
  expect(await seenTours.has('app_tour')).toBe(false);
});
