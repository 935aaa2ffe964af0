import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import type { Point } from '@/platform/map.types';

import { CurrentLocationMarker } from '../markers/CurrentLocationMarker';
import { useSurface } from '../surface';
import { mapTexts } from '../mapTexts';

export function TravellerMarker({ at, heading }: { at: Point; heading: number | null }) {
  const { Marker } = useSurface();
  const t = useTexts(mapTexts);
  return (
    <Marker at={at} level={4}>
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={t('map.you_are_here')}
        pointerEvents="none"
      >
        <CurrentLocationMarker heading={heading} />
      </View>
    </Marker>
  );
}
