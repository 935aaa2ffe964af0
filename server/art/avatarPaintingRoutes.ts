import { Hono } from 'hono';
import type { StyledAvatar, StyledAvatarsAnswer } from '../../src/records/styledMap';
import type { User } from '../../src/records/user';
import { accountsOf } from '../accounts/accounts';
import { userAnswer } from '../accounts/userAnswer';
import type { Account, Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { allowedStyle, order, quotaOf } from './orders';
import { paintingsOf, type Painting } from './paintings';

/** The traveller's photo, painted in a style. */
export const avatarPaintingRoutes = new Hono<ServerEnv>();

export interface AvatarContent {
  /** The secret that names the photo. */
  photo: string;
}

const AVATARS = '/api/mobile/auth/styled_avatars';
const SUBJECT = 'avatar';
const PHOTO = /^\/pictures\/portrait\/([0-9a-f]{32})\.jpg$/;

const photoOf = ({ user }: Account): string | null =>
  PHOTO.exec(user.original_avatar_url ?? '')?.[1] ?? null;

const addressOf = ({ secret }: Painting): string => `/pictures/painted/${secret}.jpg`;

/** Those of an earlier photo went with it. */
function paintingsFor(call: Call, account: Account): Painting<AvatarContent>[] {
  const photo = photoOf(account);
  const all = paintingsOf(call.get('backend')).ofSubject(SUBJECT, account.id);
  return (all as Painting<AvatarContent>[]).filter(({ content }) => content.photo === photo);
}

export function styledAvatars(call: Call, account: Account): StyledAvatar[] {
  return paintingsFor(call, account).map((painting) => {
    const { id, style } = painting;
    const status = paintingsOf(call.get('backend')).statusOf(painting);
    const address = addressOf(painting);
    return {
      id,
      style,
      status,
      is_primary: account.user.avatar_url === address,
      ...(status === 'completed' && { image_url: address, thumbnail_url: `${address}?w=1` }),
    };
  });
}

avatarPaintingRoutes.get(AVATARS, (call) => {
  const account = signedIn(call);
  return call.json({
    styled_avatars: styledAvatars(call, account),
    quota_info: quotaOf(call, account),
  } satisfies StyledAvatarsAnswer);
});

avatarPaintingRoutes.post(AVATARS, async (call) => {
  const account = signedIn(call);
  const { style: wanted, regenerate } = await jsonBody(call);
  const style = allowedStyle(account, wanted, 'avatar');
  const photo = photoOf(account);
  if (!photo) throw new Refusal(422, say('no_photo_to_paint'));
  const replaced = paintingsFor(call, account).filter((painting) => painting.style === style);
  const { statusOf } = paintingsOf(call.get('backend'));
  if (!regenerate && replaced.some((painting) => statusOf(painting) === 'completed')) {
    throw new Refusal(422, 'A picture in this style already exists');
  }
  const content: AvatarContent = { photo };
  const wish = { owner: account.id, tripId: null, subject: SUBJECT, style, content };
  order(call, account, [wish], replaced);
  return call.json({ success: true }, 202);
});

function show(call: Call, account: Account, chosen: Partial<User>) {
  const backend = call.get('backend');
  const updated = accountsOf(backend).update(account.id, chosen);
  const user = { ...userAnswer(backend, updated), styled_avatars: styledAvatars(call, updated) };
  return call.json({ success: true, user });
}

avatarPaintingRoutes.put(`${AVATARS}/clear/select`, (call) => {
  const account = signedIn(call);
  const photo = account.user.original_avatar_url ?? null;
  return show(call, account, {
    avatar_url: photo,
    avatar_thumbnail_url: photo,
    avatar_source: photo && 'uploaded',
  });
});

avatarPaintingRoutes.put(`${AVATARS}/:id{\\d+}/select`, (call) => {
  const account = signedIn(call);
  const painting = paintingsFor(call, account).find(({ id }) => id === idParam(call, 'id'));
  const { statusOf } = paintingsOf(call.get('backend'));
  if (!painting || statusOf(painting) !== 'completed') throw notFound('Picture');
  const address = addressOf(painting);
  return show(call, account, {
    avatar_url: address,
    avatar_thumbnail_url: `${address}?w=1`,
    avatar_source: 'styled',
  });
});
