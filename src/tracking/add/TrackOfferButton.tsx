import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { priceWatches } from '@/offers/watches/priceWatches';
import type { NewTracking } from '@/offers/watches/trackingCalls';
import { trackTexts } from '@/offers/watches/trackTexts';
import { watchOf } from '@/offers/watches/watchOf';

import type { Watching } from './useWatching';

type Props<Wish extends NewTracking> = {
  wish: Wish;
  watching: Watching<Wish>;
  title: string;
  /** What is watched, read out where several such buttons stand in a list. */
  about: string;
  kind?: 'primary' | 'secondary';
};

/** Only what names one offer can be told from other watches. */
const isOneOffer = (wish: NewTracking) => wish.kind !== 'flight' || !!wish.flight_numbers?.length;

export function TrackOfferButton<Wish extends NewTracking>(props: Props<Wish>) {
  const { wish, watching, title, about, kind = 'secondary' } = props;
  const t = useTexts(trackTexts, commonTexts);
  const isKnown = useStore(
    priceWatches.store,
    ({ trackings }) => isOneOffer(wish) && !!watchOf(trackings, wish),
  );
  const [busy, setBusy] = useState(false);
  const words = isKnown ? t('flight_tracking.tracking') : title;
  const press = async () => {
    setBusy(true);
    await watching.track(wish);
    setBusy(false);
  };
  return (
    <Button
      wide
      small
      kind={kind}
      icon={isKnown ? 'check' : 'trending-down'}
      title={words}
      label={t('common.labelled', { label: words, text: about })}
      busy={busy}
      disabled={isKnown || (watching.isSaving && !busy)}
      onPress={() => void press()}
    />
  );
}
