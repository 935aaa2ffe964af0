import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { Box, Insets, MapHandle } from '@/platform/map/map.types';

/**
 * Keeps the whole route in the picture, until somebody moves the map by hand. Another `subject`
 * brings it back.
 */
export function useRouteCamera(bounds: Box, insets: Insets, subject?: string) {
  const [camera, setCamera] = useState<MapHandle | null>(null);
  const [zoom, setZoom] = useState<number | null>(null);
  const wasMoved = useRef(false);
  const followed = useRef(subject);

  function showRoute(duration = 1000) {
    wasMoved.current = false;
    camera?.fit(bounds, insets, duration);
  }
  function followRoute() {
    if (!wasMoved.current) showRoute();
  }
  // Roads that arrive late lead out of the picture, but not away from what somebody looks at.
  const follow = useEffectEvent(() => {
    if (followed.current !== subject) wasMoved.current = false;
    followed.current = subject;
    followRoute();
  });
  const edges = bounds.join();
  useEffect(() => follow(), [edges, subject]);

  return {
    camera,
    setCamera,
    /** Null until the map has come to rest once. */
    zoom,
    showRoute,
    followRoute,
    rest(now: number, byHand: boolean) {
      setZoom(Math.round(now * 4) / 4);
      if (byHand) wasMoved.current = true;
    },
  };
}
