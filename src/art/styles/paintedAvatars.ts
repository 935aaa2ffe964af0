import { apiFetchJSON } from '@/core/client/apiFetch';
import { refusal } from '@/core/client/apiError';
import { repeatable } from '@/core/client/repeatable';
import { heldForUser } from '@/core/session/heldForUser';
import { session } from '@/core/session/session';
import type { StyledAvatar, StyledAvatarsAnswer } from '@/records/styledMap';

import { createStudio, type Studio } from './studio';

interface AvatarWish {
  /** In place of the one that there is. */
  regenerate: boolean;
}

const PATH = '/api/mobile/auth/styled_avatars';

const studios = heldForUser<Studio<StyledAvatar, AvatarWish>>();

function openStudio() {
  const studio = createStudio<StyledAvatar, AvatarWish>({
    async list() {
      const answer = await apiFetchJSON<StyledAvatarsAnswer | null>(PATH);
      return { images: answer?.styled_avatars ?? [], quota: answer?.quota_info };
    },
    async paint(style, wish) {
      const order = repeatable('POST', { style, ...wish });
      const answer = await apiFetchJSON<{ success?: boolean }>(PATH, order);
      // Some refusals come as an answer that succeeded.
      if (!answer?.success) throw refusal({ status: 422, statusText: '' }, answer);
    },
  });
  // Without a network, those that the account had last.
  studio.show(session.store.getState().user?.styled_avatars ?? []);
  return studio;
}

/** The traveller's photo, painted in styles. */
export const paintedAvatars = (
  userId = session.store.getState().user?.id,
): Studio<StyledAvatar, AvatarWish> => studios(`${userId}`, openStudio);
