import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { avatarStyleOf } from '@/art/avatars/avatarFacts';
import { filmAvatars } from '@/art/avatars/filmAvatars';
import { chosenMaps } from '@/art/maps/chosenMaps';
import { paintMap, type Stage } from '@/art/maps/paintMap';
import { useChosenMap } from '@/art/maps/useChosenMap';
import type { Imageable } from '@/art/styles/imageable';
import { getStylesForTier } from '@/art/styles/styleTiers';
import { usePaintedAvatars, usePaintedMaps } from '@/art/styles/useStudio';
import { pendingStyledMapPickerTrip } from '@/core/push/pendingMarks';
import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { getAvatarUrl } from '@/core/ui/Avatar';
import type { DayItinerary, Trip } from '@/records/trip';

import { sharedMaps, shownMap } from './shownMap';
import { usePainting } from './usePainting';

interface Asked {
  trip: Trip;
  /** Null for the whole trip. */
  day: DayItinerary | null;
  isOwner: boolean;
  isOffline: boolean;
  stage: Stage;
}

const INTERVAL = 3000;

/** On which map a film plays, and who rides along. */
export function useFilmLook({ trip, day, isOwner, isOffline, stage }: Asked) {
  const { user } = useAuth();
  const [isPlain, setPlain] = useState(false);
  const [isChoosing, setChoosing] = useState(
    () => isOwner && pendingStyledMapPickerTrip.has(trip.id),
  );
  const scope: Imageable = day ? { kind: 'udi', id: day.id } : { kind: 'utp', id: trip.id };
  const isVisible = isOwner && !isOffline;
  const studio = usePaintedMaps(scope, { isVisible, interval: INTERVAL });
  const avatars = usePaintedAvatars({ isVisible: false });
  const { chosen } = useChosenMap(scope);
  const renew = useEffectEvent(() => void chosenMaps.renew(scope, studio.images, stage));
  useEffect(() => {
    if (isOwner) renew();
  }, [isOwner, studio.images, chosen]);
  const picked = useStore(filmAvatars.store, (all): string | null | undefined => all[trip.id]);
  const firstStyle = useFirstMap({ ...studio, scope, stage, isWanted: isVisible && !day });

  useEffect(
    () => void (isOwner && pendingStyledMapPickerTrip.consume(trip.id)),
    [isOwner, trip.id],
  );

  const shared = isOwner ? [] : sharedMaps(day ?? trip);
  const { map, failed } = isOwner
    ? shownMap(chosen ?? null, studio.images, stage)
    : shownMap(shared[0] ?? null, shared, stage);
  const { painting, busy } = usePainting(isPlain ? null : map);
  const ofTrip = picked === undefined ? trip.styled_avatar_url : picked;
  // Whoever watches over somebody doesn't travel along.
  const own = trip.is_watch_over_me ? null : getAvatarUrl(user, 45);
  const rider = ofTrip || own;
  const avatar = isPlain ? null : rider;
  return {
    scope,
    stage,
    map,
    failed: isOwner ? failed : null,
    painting,
    /** The stops are others than those on the map. */
    isBehind: isOwner && !!(map?.stops_changed || day?.styled_map_stale),
    /** The painting is on its way. */
    busy,
    /** Another one is being painted in its place. */
    isRepainted: isOwner && !!map && studio.isBusy(map.style),
    avatar,
    /** What a link calls it. */
    avatarStyle: avatarStyleOf(user, avatars.images, avatar),
    /** Counts among the paintings of the month while nobody has asked for it. */
    isFirstMapPainted: !!firstStyle && studio.isBusy(firstStyle),
    quota: studio.quota,
    /** What the traveller has chosen for this trip. */
    ofTrip: ofTrip ?? null,
    isChoosing,
    setChoosing,
    isPlain,
    /** Null where there is nothing to choose. */
    change: isOwner
      ? () => setChoosing(true)
      : shared.length || rider
        ? () => setPlain(!isPlain)
        : null,
  };
}

export type FilmLook = ReturnType<typeof useFilmLook>;

type First = Pick<ReturnType<typeof usePaintedMaps>, 'heard' | 'images' | 'quota'> & {
  scope: Imageable;
  stage: Stage;
  isWanted: boolean;
};

/**
 * Accounts that pay find a first painting of their trip without having asked for it. Answers its
 * style once it has been ordered.
 */
function useFirstMap({ heard, images, quota, scope, stage, isWanted }: First): string | null {
  const { user } = useAuth();
  const isDone = useRef(false);
  const [ordered, setOrdered] = useState<string | null>(null);
  const tier = user?.tier || 'free';
  const isMissing = isWanted && heard && !images.length && tier !== 'free';
  const paint = useEffectEvent(() => {
    if (isDone.current || quota?.at_half_limit) return;
    isDone.current = true;
    const [style] = getStylesForTier(tier, 'map');
    setOrdered(style);
    void paintMap(scope, style, { stage, isSilent: true });
  });
  useEffect(() => {
    if (isMissing) paint();
  }, [isMissing]);
  return ordered;
}
