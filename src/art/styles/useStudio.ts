import { useEffect, useMemo } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { usePolling } from '@/core/tools/usePolling';
import { useStore } from '@/core/tools/useStore';
import type { PaintingStatus } from '@/records/styledMap';

import type { Imageable } from './imageable';
import { paintedAvatars } from './paintedAvatars';
import { paintedMaps } from './paintedMaps';
import { isAnyBusy, isBusyIn, type Studio } from './studio';

interface Looking {
  /** Asks the backend only while it is. */
  isVisible: boolean;
  /** Milliseconds between two looks while something is being painted. */
  interval?: number;
}

function useStudio<Image extends { style: string; status: PaintingStatus }, Wish>(
  studio: Studio<Image, Wish>,
  { isVisible, interval = 5000 }: Looking,
) {
  const state = useStore(studio.store);
  const { load, paint } = studio;

  useEffect(() => {
    if (isVisible) void load();
  }, [isVisible, load]);
  usePolling({ interval, enabled: isVisible && isAnyBusy(state), pollFn: load });

  return { ...state, load, paint, isBusy: (style: string) => isBusyIn(state, style) };
}

/** The painted maps of a trip or of one day, for as long as somebody looks. */
export function usePaintedMaps({ kind, id }: Imageable, looking: Looking) {
  const userId = useAuth().user?.id;
  const studio = useMemo(() => paintedMaps({ kind, id }, userId), [kind, id, userId]);
  return useStudio(studio, { ...looking, isVisible: looking.isVisible && !!userId && !!id });
}

/** The traveller's painted portraits, for as long as somebody looks. */
export function usePaintedAvatars(looking: Looking) {
  const userId = useAuth().user?.id;
  const studio = useMemo(() => paintedAvatars(userId), [userId]);
  return useStudio(studio, { ...looking, isVisible: looking.isVisible && !!userId });
}
