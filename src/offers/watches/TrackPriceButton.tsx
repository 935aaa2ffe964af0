import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';

import { priceWatches } from './priceWatches';
import type { NewTracking } from './trackingCalls';
import { trackPrice } from './trackPrice';
import { trackTexts } from './trackTexts';
import { watchOf } from './watchOf';

type Props = {
  wish: NewTracking;
  /** What is watched, read out where several such buttons stand in a list. */
  about: string;
  title?: string;
};

/** Watches the price of an offer, and then leads to its watch. */
export function TrackPriceButton({ wish, about, title }: Props) {
  const t = useTexts(trackTexts, commonTexts);
  const watch = useStore(priceWatches.store, ({ trackings }) => watchOf(trackings, wish));
  const [busy, setBusy] = useState(false);
  const { user } = useAuth();
  useEffect(() => void priceWatches.loadFirst(), [user?.id]);

  const track = async () => {
    setBusy(true);
    await trackPrice(wish);
    setBusy(false);
  };
  const words = watch ? t('flight_tracking.tracking') : (title ?? t('flight_tracking.track_price'));
  return (
    <Button
      wide
      small
      kind="secondary"
      icon={watch ? 'check' : 'trending-down'}
      title={words}
      label={t('common.labelled', { label: words, text: about })}
      busy={busy}
      onPress={() => (watch ? void pushOnce(`/search/price-tracking/${watch.id}`) : void track())}
    />
  );
}
