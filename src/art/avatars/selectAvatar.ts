import { refusal } from '@/core/client/apiError';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import type { User } from '@/records/user';

import { paintedAvatars } from '../styles/paintedAvatars';

interface SelectAnswer {
  success?: boolean;
  /** Not the whole record of the account. */
  user?: Pick<User, 'styled_avatars'>;
}

/** Makes a portrait the account's picture; null is the photo itself. */
export async function selectAvatar(id: number | null): Promise<void> {
  const path = apiPath`/api/mobile/auth/styled_avatars/${id ?? 'clear'}/select`;
  const answer = await apiFetchJSON<SelectAnswer>(path, repeatable('PUT'));
  if (!answer?.success) throw refusal({ status: 422, statusText: '' }, answer);
  const portraits = answer.user?.styled_avatars;
  if (portraits) paintedAvatars().show(portraits);
  await session.refreshUser();
}
