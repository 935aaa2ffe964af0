import { scriptBackend } from '@/core/client/scriptedBackend';
import { tourState } from '@/core/tours/tourState';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';

import { offerAppTour } from './offerAppTour';

test('the tour is offered once nothing else is asked', async () => {
  const trips = [{ preference: { share_token: 'abc' } }];
  scriptBackend({ 'GET /api/featured_trips': [200, trips] });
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
