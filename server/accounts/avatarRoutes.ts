import { Hono } from 'hono';
import type { User } from '../../src/records/user';
import type { Call, ServerEnv } from '../core/backend';
import { fullAccount } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { accountsOf } from './accounts';
import { avatarsOf } from './avatars';
import { userAnswer } from './userAnswer';

export const avatarRoutes = new Hono<ServerEnv>();

const AVATAR = '/api/mobile/auth/avatar';
const LARGEST = 5 * 1024 * 1024;

function answer(call: Call, avatar_url: string | null, avatar_source: User['avatar_source']) {
  const backend = call.get('backend');
  const account = accountsOf(backend).update(fullAccount(call).id, {
    avatar_url,
    avatar_source,
    avatar_thumbnail_url: avatar_url,
    original_avatar_url: avatar_url,
  });
  return call.json({ success: true, avatar_url, user: userAnswer(backend, account) });
}

avatarRoutes.post(AVATAR, async (call) => {
  const { id } = fullAccount(call);
  const { avatar } = await call.req.parseBody();
  if (!(avatar instanceof File) || avatar.type !== 'image/jpeg')
    throw new Refusal(422, 'A picture is a JPEG');
  if (avatar.size > LARGEST) throw new Refusal(413, 'This picture is too large');
  const image = Buffer.from(await avatar.arrayBuffer());
  return answer(call, avatarsOf(call.get('backend')).keep(id, image), 'uploaded');
});

avatarRoutes.delete(AVATAR, (call) => {
  avatarsOf(call.get('backend')).remove(fullAccount(call).id);
  return answer(call, null, null);
});

avatarRoutes.get('/pictures/portrait/:file{[0-9a-f]{32}\\.jpg}', (call) => {
  const image = avatarsOf(call.get('backend')).image(call.req.param('file').slice(0, 32));
  if (!image) throw notFound('Picture');
  return call.body(new Uint8Array(image), 200, {
    'Content-Type': 'image/jpeg',
    'Cache-Control': 'private, max-age=31536000, immutable',
  });
});
