import { refusal } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import type { User } from '@/records/user';

import { paintedAvatars } from '../styles/paintedAvatars';

/** Makes a portrait the account's picture; null is the photo itself. */
export async function selectAvatar(id: number | null): Promise<void> {
  const path = apiPath`/api/mobile/auth/styled_avatars/${id ?? 'clear'}/select`;
  const answer = await apiFetchJSON<{ success?: boolean; user?: User }>(path, repeatable('PUT'));
  if (!answer?.success) throw refusal({ status: 422, statusText: '' }, answer);
  const { user } = answer;
  if (!user) return session.refreshUser();
  if (user.styled_avatars) paintedAvatars(user.id).show(user.styled_avatars);
  await session.updateUser(user);
}
