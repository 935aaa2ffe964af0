/*
 * Connects the shared studio logic to the backend's painted maps. A trip or day and a user become
 * a key, under which a studio is held; its list and paint calls build their paths afresh each
 * time. The answer's field names are mapped here to those that the studio knows.
 */
import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { heldForUser } from '@/core/session/heldForUser';
import { session } from '@/core/session/session';
import type { AspectRatio, StyledMap, StyledMapsAnswer } from '@/records/styledMap';

import { apiBaseForImageable, isUdiScope, type Imageable } from './imageable';
import { createStudio, type Studio } from './studio';

interface MapWish {
  /** The stage that the map is meant for. */
  width?: number;
  height?: number;
  /** To have only this one painted again. */
  aspect_ratio?: AspectRatio;
}

const studios = heldForUser<Studio<StyledMap, MapWish>>();

const presentUser = () => session.store.getState().user?.id;

/**
 * A day is listed and painted at two addresses, without the user. A trip uses one for both: trip 7
 * of user 1 gives /api/mobile/users/1/user_trip_preferences/7/styled_maps, read with GET and
 * ordered with POST. Without a user, the trip's path carries 0.
 */
function pathsOf(imageable: Imageable, userId = 0) {
  const base = apiBaseForImageable(imageable);
  if (isUdiScope(imageable)) {
    return { list: `${base}/styled_maps`, paint: `${base}/generate_styled_map` };
  }
  const list = `${apiPath`/api/mobile/users/${userId}`}${base}/styled_maps`;
  return { list, paint: list };
}

const openStudio = (imageable: Imageable, userId: number | undefined) =>
  createStudio<StyledMap, MapWish>({
    async list() {
      const answer = await apiFetchJSON<StyledMapsAnswer | null>(pathsOf(imageable, userId).list);
      const { styled_maps, quota_info: quota, unlocked_styles: unlocked } = answer ?? {};
      return { images: styled_maps ?? [], quota, unlocked };
    },
    paint: (style, wish) =>
      apiSend(pathsOf(imageable, userId).paint, repeatable('POST', { style, ...wish })),
  });

/** The painted maps of a trip or of one day. */
export const paintedMaps = (
  imageable: Imageable,
  userId = presentUser(),
): Studio<StyledMap, MapWish> =>
  studios(`${userId} ${imageable.kind} ${imageable.id}`, () => openStudio(imageable, userId));
