import { scriptBackend } from '@/core/client/scriptedBackend';
import { tutorialState } from '@/core/tutorials/tutorialState';
import { dialog } from '@/core/ui/dialog';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import * as screen from '@/core/ui/shownPath';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { noteTouch } from '../untouched';
import { offerAppTutorial } from './offerAppTutorial';

const trips = [{ preference: { share_token: 'abc' } }];
beforeEach(() => void scriptBackend({ 'GET /api/featured_trips': [200, trips] }));
afterEach(async () => {
  tutorialState.replaceState(null);
  await kv.remove('tutorial_seen_v1_app_tour');
});

test('the tutorial is offered once nothing else is asked', async () => {
  let answer = () => {};
  const answered = new Promise<void>((done) => (answer = done));
  jest.spyOn(dialog, 'answered').mockReturnValue(answered);
  void offerAppTutorial();
  await clock.advance(1000);
  expect(tutorialState.state).toBeNull();
  answer();
  await clock.advance(0);
  expect(tutorialState.state).not.toBeNull();
});

test.each([
  ['has come by a link', () => jest.spyOn(screen, 'shownPath').mockReturnValue('/public-trip/abc')],
  ['has begun to write', noteTouch],
])('whoever %s gets it at a later start', async (_, begin) => {
  begin();
  await offerAppTutorial();
  expect(tutorialState.state).toBeNull();
  expect(await seenTutorials.has('app_tour')).toBe(false);
});
