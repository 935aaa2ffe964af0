import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import type { Point } from '@/platform/map/map.types';

import { CurrentLocationMarker } from '../markers/CurrentLocationMarker';
import { mapTexts } from '../mapTexts';
import { Marker } from '../surface';

export function TravellerMarker({ at, heading }: { at: Point; heading: number | null }) {
  const t = useTexts(mapTexts);
  return (
    <Marker at={at}>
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
