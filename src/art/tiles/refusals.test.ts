import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';

import { paintedAvatars } from '../styles/paintedAvatars';
import { tellLocked, tellRefusal } from './refusals';

const AVATARS = '/api/mobile/auth/styled_avatars';

test.each<[string, [number, object], string]>([
  ['a reason', [422, { error: 'No face was found.' }], 'No face was found.'],
  ['a reason at last', [200, { success: false, error: 'Too dark.' }], 'Too dark.'],
  ['no reason', [422, {}], 'That couldn’t be painted. Please try again.'],
  ['a lacking tier, without words', [403, { requires_upgrade: true }], 'That couldn’t be painted.'],
  ['a picture that is there', [422, { error: 'It already exists' }], 'You already have this'],
])('a portrait that is refused with %s', async (_, answer, said) => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1, email: 'ada@example.com' } });
  const notice = jest.spyOn(dialog, 'notice').mockImplementation();
  scriptBackend({ [`POST ${AVATARS}`]: answer, [`GET ${AVATARS}`]: [200, {}] });
  const outcome = await paintedAvatars().paint('anime', { regenerate: false });
  tellRefusal(outcome, 'styled_avatar', jest.fn());
  expect(notice).toHaveBeenCalledWith(expect.stringContaining(said));
});

test('a locked style says with what it comes, and leaves the screen only when asked to', () => {
  session.store.setState({ user: { id: 1, email: 'ada@example.com' } });
  const ask = jest.spyOn(dialog, 'ask').mockImplementation();
  const leave = jest.fn();
  tellLocked('anime', 'styled_map', leave);
  expect(ask.mock.lastCall![0].title).toBe('This style comes with Premium');
  expect(leave).not.toHaveBeenCalled();
  tellLocked('anime', 'styled_avatar', leave);
  expect(ask.mock.lastCall![0].title).toBe('This style comes with Lite');
});
