import { apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { seriesByKey } from '@/core/tools/series';

/** By trip, as chosen since the app started: the trip that a screen holds may be older. */
const store = createStateStore<Record<number, string | null>>({}, { name: 'filmAvatars' });
session.onUserChanged(() => store.replaceState({}));
const inTurn = seriesByKey();

/** Which picture of the traveller rides through the film of a trip; null is the account's own. */
export const filmAvatars = {
  store,
  choose(tripId: number, address: string | null): void {
    store.setState({ [tripId]: address });
    const user = session.store.getState().user?.id;
    if (!user) return;
    const path = apiPath`/api/mobile/users/${user}/user_trip_preferences/${tripId}`;
    const chosen = repeatable('PATCH', { user_trip_preference: { styled_avatar_url: address } });
    void inTurn(String(tripId), () => apiSend(path, chosen)).catch((error) =>
      console.warn('[art] The backend does not know who rides along:', error),
    );
  },
};
