import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { paintedAvatars } from '../styles/paintedAvatars';
import { selectAvatar } from './selectAvatar';

test('the account shows the chosen portrait, also when the answer says little of the account', async () => {
  const portrait = { id: 5, style: 'anime', status: 'completed', is_primary: true };
  const known = { id: 1, email: 'maya@example.com', avatar_url: '/photo' };
  scriptBackend({
    'PUT /api/mobile/auth/styled_avatars/5/select': [
      200,
      { success: true, user: { styled_avatars: [portrait], updated_at: '2027-01-01T00:00:00Z' } },
    ],
    'GET /api/mobile/auth/me': [200, { success: true, user: { ...known, avatar_url: '/anime' } }],
  });
  session.store.setState({ token: 'a', user: known });
  await selectAvatar(5);
  expect(session.store.getState().user).toEqual({ ...known, avatar_url: '/anime' });
  expect(paintedAvatars().store.getState().images).toEqual([portrait]);
});
