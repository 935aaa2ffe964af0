import { failureOf } from '@/core/client/failure';
import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { useHeldValue } from '@/core/tools/useHeldValue';
import { useStore } from '@/core/tools/useStore';
import { priceTrackings } from '@/offers/trackings/priceTrackings';

const { store } = priceTrackings;

function load(id: number): Promise<unknown> {
  // Opened by a notice: the trackings that the phone has kept are read with the list.
  if (store.getState().heardAt === null) void priceTrackings.load();
  return priceTrackings.loadOne(id);
}

/** One of the traveller's trackings. What is known of it stays when it can't be brought up to date. */
export function useTracking(id: number) {
  const { user } = useAuth();
  const locale = useLocale();
  const known = useStore(store).trackings.find((tracking) => tracking.id === id);
  const account = [user?.id, user?.preferred_currency];
  const { error, refresh } = useFresh(() => load(id), [id, account, locale]);

  // One that was just stopped stays in sight while the page slides away.
  const { shown } = useHeldValue(known, !known, `${id} ${user?.id}`);
  const isGone = failureOf(error).status === 404;
  return { tracking: isGone ? undefined : shown, isGone, error, reload: refresh };
}
