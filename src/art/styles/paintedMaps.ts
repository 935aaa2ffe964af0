import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import type { AspectRatio, StyledMap, StyledMapsAnswer } from '@/records/styledMap';

import { apiBaseForImageable, isUdiScope, type Imageable } from './imageable';
import { createStudio, type Studio } from './studio';

export interface MapWish {
  /** The stage that the map is meant for. */
  width?: number;
  height?: number;
  /** To have only this one painted again. */
  aspect_ratio?: AspectRatio;
}

const studios = new Map<string, Studio<StyledMap, MapWish>>();

session.onChanged((now, before) => {
  if (now.user?.id !== before.user?.id) studios.clear();
});

const presentUser = () => session.store.getState().user?.id;

function pathsOf(imageable: Imageable, userId = 0) {
  const base = apiBaseForImageable(imageable);
  if (isUdiScope(imageable)) {
    return { list: `${base}/styled_maps`, paint: `${base}/generate_styled_map` };
  }
  const list = `${apiPath`/api/mobile/users/${userId}`}${base}/styled_maps`;
  return { list, paint: list };
}

/** The painted maps of a trip or of one day. */
export function paintedMaps(
  imageable: Imageable,
  userId = presentUser(),
): Studio<StyledMap, MapWish> {
  const key = `${userId} ${imageable.kind} ${imageable.id}`;
  const known = studios.get(key);
  if (known) return known;
  const studio = createStudio<StyledMap, MapWish>({
    async list() {
      const answer = await apiFetchJSON<StyledMapsAnswer | null>(pathsOf(imageable, userId).list);
      const { styled_maps, quota_info: quota, unlocked_styles: unlocked } = answer ?? {};
      return { images: styled_maps ?? [], quota, unlocked };
    },
    paint: (style, wish) =>
      apiFetchJSON(pathsOf(imageable, userId).paint, {
        method: 'POST',
        body: JSON.stringify({ style, ...wish }),
      }),
  });
  studios.set(key, studio);
  return studio;
}
