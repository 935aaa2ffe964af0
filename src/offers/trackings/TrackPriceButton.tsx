import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';

import { priceTrackings } from './priceTrackings';
import type { NewTracking } from './trackingCalls';
import { trackPrice } from './trackPrice';
import { trackTexts } from './trackTexts';
import { trackingFor } from './trackingFor';

type Props = {
  wish: NewTracking;
  /** What is tracked, read out where several such buttons stand in a list. */
  about: string;
  title?: string;
  /** Its tracking, where a search tells of one that the traveller's list may not know yet. 0: any. */
  toldId?: number | null;
};

/** Tracks the price of an offer, and then leads to its tracking. */
export function TrackPriceButton({ wish, about, title, toldId = null }: Props) {
  const t = useTexts(trackTexts);
  const known = useStore(priceTrackings.store, ({ trackings }) => trackingFor(trackings, wish)?.id);
  const id = known ?? toldId;
  const isTracked = id !== null;
  const page = id ? (`/search/price-tracking/${id}` as const) : '/search/price-tracking';
  const [busy, setBusy] = useState(false);
  const { user } = useAuth();
  useEffect(() => void priceTrackings.loadFirst(), [user?.id]);

  const track = async () => {
    setBusy(true);
    await trackPrice(wish);
    setBusy(false);
  };
  const words = isTracked
    ? t('flight_tracking.tracking')
    : (title ?? t('flight_tracking.track_price'));
  return (
    <Button
      wide
      small
      kind="secondary"
      icon={isTracked ? 'check' : 'trending-down'}
      title={words}
      about={about}
      busy={busy}
      onPress={() => (isTracked ? void pushOnce(page) : void track())}
    />
  );
}
