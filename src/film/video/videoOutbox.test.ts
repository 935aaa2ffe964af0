import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';

import { videoNews } from './videoNews';
import { keepVideo } from './videoOutbox';

test('a film that the store never takes is not sent for ever', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await session.signIn('token', { id: 3 });
  const upload_url = 'https://store.example/film';
  const { names } = scriptBackend({
    'POST /trip_videos/start_session': [200, { session_id: 1, session_token: 's', upload_url }],
    'PUT /film': [403, 'Denied'],
  });
  const path = `${files.cache}recorded.mp4`;
  await files.write(path, '"film"');
  await keepVideo(path, { key: 'key', tripId: 7, userId: 3, seconds: 9 });
  for (let minute = 0; minute < 120; minute++) await clock.advance(60_000);
  expect(videoNews.state[7]).toEqual({ kind: 'refused' });
  expect(names().filter((name) => name === 'PUT /film').length).toBeLessThan(10);
});
