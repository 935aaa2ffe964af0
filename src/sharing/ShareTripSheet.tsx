import { type ReactNode, useEffect, useEffectEvent } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';

import { ShareLinkSheet } from './ShareLinkSheet';
import { nameOf, openedLinkOf, type SharedTrip, tripWords } from './shareTrip';
import { sharingTexts } from './sharingTexts';
import { tripLinkOf } from './tripLink';

type Props = {
  trip: SharedTrip;
  /** The signed-in traveller's own: a private one becomes public first. */
  isOwner: boolean;
  visible: boolean;
  onClose: () => void;
  /** More ways to let others take part, below the link. */
  children?: ReactNode;
};

export function ShareTripSheet({ trip, isOwner, visible, onClose, children }: Props) {
  const t = useTexts(sharingTexts);
  return (
    <ShareLinkSheet
      visible={visible}
      onClose={onClose}
      link={tripLinkOf(trip)}
      name={nameOf(trip)}
      words={tripWords(trip)}
      hint={t('sharing.scan_to_view')}
      note={isOwner ? t('sharing.trip_now_public') : undefined}
      waiting={isOwner && <Opening trip={trip} onRefused={onClose} />}
    >
      {children}
    </ShareLinkSheet>
  );
}

/** Stands in the sheet until the trip is public. An old link of a trip that stays private is dead. */
function Opening({ trip, onRefused }: { trip: SharedTrip; onRefused: () => void }) {
  const open = useEffectEvent(async () => {
    if (!(await openedLinkOf(trip))) onRefused();
  });
  useEffect(() => void open(), []);
  return <LoadingOverlay position="inline" message={commonTexts.t('common.loading')} />;
}
