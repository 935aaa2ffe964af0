import { apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import type { StyledMap } from '@/records/styledMap';

import { apiBaseForImageable, isUdiScope, type Imageable } from '../styles/imageable';
import { getVariantsForStyle, pickBestVariantMap } from '../styles/variants';
import type { Stage } from './paintMap';

/** Only a finished picture can be drawn. */
function readMap(stored: unknown): StyledMap | null {
  const map = stored as Partial<StyledMap> | null;
  return map?.status === 'completed' && map.image_url && map.style ? (map as StyledMap) : null;
}

const ofTrips = storedFamily({ key: '@trip_animation_selected_map_', read: readMap });
const ofDays = storedFamily({ key: '@day_animation_selected_map_', read: readMap });
const familyOf = (scope: Imageable) => (isUdiScope(scope) ? ofDays : ofTrips);

export const choiceKey = ({ kind, id }: Imageable): string => `${kind} ${id}`;

/** By trip and day; null is the plain map. */
const store = createStateStore<Record<string, StyledMap | null>>({}, { name: 'chosenMaps' });
session.onUserChanged(() => store.replaceState({}));

/** One after another: of two quick choices the backend keeps the later one. */
const inTurn = seriesByKey();

async function tellBackend(scope: Imageable, map: StyledMap | null): Promise<void> {
  const user = session.store.getState().user?.id;
  if (!user) return;
  const look = { map_style: map?.style ?? null };
  const base = apiBaseForImageable(scope);
  if (isUdiScope(scope)) {
    await apiSend(base, repeatable('PATCH', { user_day_itinerary: look }));
    return;
  }
  await apiSend(
    `${apiPath`/api/mobile/users/${user}`}${base}`,
    repeatable('PATCH', { user_trip_preference: look }),
  );
}

async function keep(scope: Imageable, map: StyledMap | null): Promise<void> {
  const family = familyOf(scope);
  const name = String(scope.id);
  await (map ? family.set(name, map) : family.remove(name)).catch((error) =>
    console.warn('[art] The chosen map cannot be kept:', error),
  );
}

/** On which painted map the film of a trip or a day plays. */
export const chosenMaps = {
  store,

  async restore(scope: Imageable): Promise<void> {
    const key = choiceKey(scope);
    if (key in store.getState()) return;
    const found = await familyOf(scope)
      .get(String(scope.id))
      .catch((error) => console.warn('[art] The chosen map cannot be read:', error));
    if (!(key in store.getState())) store.setState({ [key]: found ?? null });
  },

  async choose(scope: Imageable, map: StyledMap | null): Promise<void> {
    const key = choiceKey(scope);
    store.setState({ [key]: map });
    await inTurn(key, async () => {
      await keep(scope, map);
      await tellBackend(scope, map).catch((error) =>
        console.warn('[art] The backend does not know the chosen map:', error),
      );
    });
  },

  /** A style that was painted again has other pictures, and the old ones are gone. */
  async renew(scope: Imageable, painted: readonly StyledMap[], stage: Stage): Promise<void> {
    const key = choiceKey(scope);
    const chosen = store.getState()[key];
    if (!chosen || painted.some((map) => map.image_url === chosen.image_url)) return;
    const finished = getVariantsForStyle(painted, chosen.style);
    const map = pickBestVariantMap(finished, stage.width, stage.height);
    if (!map) return;
    store.setState({ [key]: map });
    await inTurn(key, () => keep(scope, map));
  },
};
