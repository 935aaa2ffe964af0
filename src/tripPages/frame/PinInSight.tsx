import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import type { ShownMap } from '@/maps/view/mapLayer.types';
import { pointBelow } from '@/maps/view/mapPoints';
import { positionOf } from '@/trips/facts/position';

import type { TripPage } from './tripPage.types';
import { useMarkerSheetHeight } from './useMarkerSheetHeight';

const MOVE_MS = 400;

/** Stands on a map, and keeps the marker that was pressed in the strip above its sheet. */
export function PinInSight({ map, isOpen }: { map: ShownMap<TripPage>; isOpen: boolean }) {
  const { camera, isFull, page, selected, toPoint, zoom, followRoute } = map;
  const room = useRef<View>(null);
  const sheetTop = useWindowDimensions().height - useMarkerSheetHeight();
  const lift = useEffectEvent(() => {
    const at = positionOf(selected?.stops[0]);
    const scrolls = !isFull && !page.isWide;
    const scrolledTop = scrolls ? page.reveal(room.current) : null;
    room.current?.measureInWindow((_x, top, _width, height) => {
      const covered = (scrolledTop ?? top) + height - sheetTop;
      if (!camera || !at || covered <= 0) return;
      camera.flyTo(pointBelow(toPoint(at), covered / 2, zoom), zoom, MOVE_MS);
    });
  });
  const putBack = useEffectEvent(followRoute);
  useEffect(() => {
    if (!isOpen) return;
    lift();
    return () => putBack();
  }, [isOpen]);
  return <View ref={room} style={styles.room} />;
}

const styles = StyleSheet.create({ room: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
