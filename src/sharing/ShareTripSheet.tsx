import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';

import { ShareLinkSheet } from './ShareLinkSheet';
import { setTripPublic } from './setTripPublic';
import { nameOf, openedLinkOf, type SharedTrip, tripWords } from './shareTrip';
import { sharingTexts } from './sharingTexts';
import { LinkNote } from './social/LinkNote';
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
      note={
        isOwner && (
          <LinkNote text={t('sharing.trip_now_public')}>
            {!isOthers(trip) && <MakePrivate tripId={trip.id} onPrivate={onClose} />}
          </LinkNote>
        )
      }
      waiting={isOwner && <Opening trip={trip} hadLink={hadLink} onRefused={onClose} />}
    >
      {children}
    </ShareLinkSheet>
  );
}

/** One that the traveller only follows stands in their list as well. */
const isOthers = (trip: SharedTrip): boolean => 'is_watched' in trip && !!trip.is_watched;

/** The way back, where the trip has been opened. */
function MakePrivate({ tripId, onPrivate }: { tripId: number; onPrivate: () => void }) {
  const t = useTexts(sharingTexts);
  const [busy, setBusy] = useState(false);
  async function close(): Promise<void> {
    setBusy(true);
    const isPrivate = !!(await setTripPublic(tripId, false));
    setBusy(false);
    if (!isPrivate) return;
    onPrivate();
    dialog.notice(t('sharing.trip_now_private'));
  }
  return (
    <Button
      small
      kind="quiet"
      icon="lock"
      busy={busy}
      title={t('sharing.make_private')}
      onPress={() => void close()}
    />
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
