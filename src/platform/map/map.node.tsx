import { useEffect, useEffectEvent } from 'react';

import type { MapProps } from './map.types';

/** Tests have no graphics: they run on what the app shows when a map can't be drawn. */
export function MapView({ onFail }: MapProps) {
  const fail = useEffectEvent(() => onFail?.('There is no map in tests'));
  useEffect(() => fail(), []);
  return null;
}

const Nothing = () => null;
export { Nothing as MapCovered, Nothing as MapLine, Nothing as MapMarker };
