import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef } from 'react';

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
  const link = tripLinkOf(trip);
  const hadLink = useRef(false);
  useEffect(() => {
    hadLink.current = visible && (hadLink.current || !!link);
  }, [visible, link]);
  return (
    <ShareLinkSheet
      visible={visible}
      onClose={onClose}
      link={link}
      name={nameOf(trip)}
      words={tripWords(trip)}
      hint={t('sharing.scan_to_view')}
      note={isOwner ? t('sharing.trip_now_public') : undefined}
      waiting={isOwner && <Opening trip={trip} hadLink={hadLink} onRefused={onClose} />}
    >
      {children}
    </ShareLinkSheet>
  );
}

type OpeningProps = {
  trip: SharedTrip;
  hadLink: RefObject<boolean>;
  onRefused: () => void;
};

/** Stands in the sheet until the trip is public. An old link of a trip that stays private is dead. */
function Opening({ trip, hadLink, onRefused }: OpeningProps) {
  const open = useEffectEvent(async () => {
    // Its owner has made it private on another device, and means it.
    if (hadLink.current || !(await openedLinkOf(trip))) onRefused();
  });
  useEffect(() => void open(), []);
  return <LoadingOverlay position="inline" message={commonTexts.t('common.loading')} />;
}
