/*
 * Lays the controls over the map: its own buttons and those of the layers at the top, the layers'
 * corner pieces and a single card at the foot. What the layers give comes from a store, so the
 * controls change when a layer adds or takes back something, without the map passing it down.
 */
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { space, touch } from '@/core/ui/scale';
import type { Insets } from '@/platform/map/map.types';

import { type Gifts, giftsOf } from './layerGifts';
import { ControlButton } from './layerParts';
import { mapTexts } from './mapTexts';

interface Props {
  gifts: Gifts;
  /** Absent where nothing can be moved. */
  onRefocus?: () => void;
  showAllLabel?: string;
  /**
   * Used directly as the offsets of the box around all controls, which keeps them out from under
   * bars and notches.
   */
  covered: Insets;
  isFull: boolean;
  onFullScreen: () => void;
  /** Stands at the map's foot while no layer has something there. */
  children: ReactNode;
}

/** The buttons of the map and of its layers, and what is said at its foot. */
export function MapControlButtons({
  gifts,
  onRefocus,
  showAllLabel,
  covered,
  isFull,
  onFullScreen,
  children,
}: Props) {
  const t = useTexts(mapTexts);
  const given = useStore(gifts);
  // There is room for one card: of several the last is shown. With none this is undefined, and the
  // children take the place.
  const card = giftsOf(given, 'foot').at(-1);
  // The foot is keyed by the card's id, so a different card starts afresh instead of taking over
  // the state of the one before.
  return (
    <View style={[styles.free, covered]}>
      <View style={styles.top}>
        <ControlButton
          icon={isFull ? 'close' : 'expand'}
          label={t(isFull ? 'map.close_full_screen' : 'map.open_full_screen')}
          onPress={onFullScreen}
        />
        {onRefocus && (
          <ControlButton
            icon="route"
            label={showAllLabel ?? t('map.show_route')}
            onPress={onRefocus}
          />
        )}
        {giftsOf(given, 'button').map(({ id, button }) => (
          <Fragment key={id}>{button}</Fragment>
        ))}
      </View>
      <View style={[styles.foot, styles.corner]}>
        {giftsOf(given, 'corner').map(({ id, corner }) => (
          <Fragment key={id}>{corner}</Fragment>
        ))}
      </View>
      <View style={styles.foot}>
        <Fragment key={card?.id}>{card ? card.foot : children}</Fragment>
      </View>
    </View>
  );
}

/**
 * With box-none the boxes themselves let touches through to the map and only what stands in them
 * reacts. The start and end offsets change sides in languages written from right to left.
 */
const styles = StyleSheet.create({
  free: { position: 'absolute', pointerEvents: 'box-none' },
  top: { position: 'absolute', top: space.m, end: space.m, gap: space.s },
  foot: {
    position: 'absolute',
    bottom: space.m,
    start: space.m,
    end: space.m,
    pointerEvents: 'box-none',
  },
  corner: { flexDirection: 'row', gap: space.s, minHeight: touch },
});
