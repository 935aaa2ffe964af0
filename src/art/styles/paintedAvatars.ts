import { apiFetchJSON } from '@/core/client/apiFetch';
import { refusal } from '@/core/client/apiError';
import { session } from '@/core/session/session';
import type { StyledAvatar, StyledAvatarsAnswer } from '@/records/styledMap';

import { createStudio, type Studio } from './studio';

export interface AvatarWish {
  /** In place of the one that there is. */
  regenerate: boolean;
}

const PATH = '/api/mobile/auth/styled_avatars';

const studios = new Map<number, Studio<StyledAvatar, AvatarWish>>();

session.onChanged((now, before) => {
  if (now.user?.id !== before.user?.id) studios.clear();
});

const openStudio = () =>
  createStudio<StyledAvatar, AvatarWish>({
    async list() {
      const answer = await apiFetchJSON<StyledAvatarsAnswer | null>(PATH);
      return { images: answer?.styled_avatars ?? [], quota: answer?.quota_info };
    },
    async paint(style, wish) {
      const body = JSON.stringify({ style, ...wish });
      const answer = await apiFetchJSON<{ success?: boolean }>(PATH, { method: 'POST', body });
      // Some refusals come as an answer that succeeded.
      if (!answer?.success) throw refusal({ status: 422, statusText: '' }, answer);
    },
  });

/** The traveller's photo, painted in styles. */
export function paintedAvatars(
  userId = session.store.getState().user?.id ?? 0,
): Studio<StyledAvatar, AvatarWish> {
  const studio = studios.get(userId) ?? openStudio();
  studios.set(userId, studio);
  return studio;
}
