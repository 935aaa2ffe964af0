import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space, touch } from '@/core/ui/scale';
import type { Insets } from '@/platform/map.types';

import { mapTexts } from './mapTexts';

interface Props {
  /** Absent where nothing can be moved. */
  onRefocus?: () => void;
  /** Absent while the phone doesn't know the position, or knows it to be elsewhere. */
  onLocate?: () => void;
  isLocating: boolean;
  covered: Insets;
  isFull: boolean;
  onFullScreen: () => void;
  /** Stands in the middle of the map's foot. */
  children?: ReactNode;
}

const look = { kind: 'floating', color: 'primary', size: 22 } as const;

export function MapControlButtons({
  onRefocus,
  onLocate,
  isLocating,
  covered,
  isFull,
  onFullScreen,
  children,
}: Props) {
  const t = useTexts(mapTexts);
  return (
    <View style={[styles.free, covered]}>
      <View style={styles.top}>
        <IconButton
          {...look}
          icon={isFull ? 'close' : 'expand'}
          label={t(isFull ? 'map.close_full_screen' : 'map.open_full_screen')}
          onPress={onFullScreen}
        />
        {onRefocus && (
          <IconButton {...look} icon="route" label={t('map.show_route')} onPress={onRefocus} />
        )}
      </View>
      <View style={styles.bottom}>
        <View style={styles.place}>
          {onLocate && (
            <IconButton
              {...look}
              icon="locate"
              label={t('map.show_my_location')}
              busy={isLocating}
              onPress={onLocate}
            />
          )}
        </View>
        <View style={styles.middle}>{children}</View>
        <View style={styles.place} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  free: { position: 'absolute', pointerEvents: 'box-none' },
  top: { position: 'absolute', top: space.m, end: space.m, gap: space.s },
  bottom: {
    position: 'absolute',
    bottom: space.m,
    start: space.m,
    end: space.m,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    pointerEvents: 'box-none',
  },
  place: { width: touch, height: touch, pointerEvents: 'box-none' },
  middle: { flex: 1, pointerEvents: 'box-none' },
});
