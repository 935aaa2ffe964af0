import { lazy, Suspense } from 'react';
import { View } from 'react-native';

import type { Place } from '@/records/trip';
import { getApiUrl } from '@/core/client/env';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { Box, Point } from '@/platform/map.types';

const MapView = lazy(() => import('@/platform/map').then((map) => ({ default: map.MapView })));
const MapMarker = lazy(() => import('@/platform/map').then((map) => ({ default: map.MapMarker })));

const pointOf = (place: Place): Point => [Number(place.longitude), Number(place.latitude)];

export function StopsMap({ stops }: { stops: Place[] }) {
  const { colors, colorScheme } = useColors();
  const points = stops.filter((stop) => Number(stop.latitude)).map(pointOf);
  if (!points.length) return null;
  const lngs = points.map(([lng]) => lng);
  const lats = points.map(([, lat]) => lat);
  const bounds: Box = [Math.min(...lngs), Math.min(...lats), Math.max(...lngs), Math.max(...lats)];
  return (
    <Suspense fallback={null}>
      <MapView
        mapStyle={getApiUrl(`/map/style.json?theme=${colorScheme}`)}
        bounds={bounds}
        maxZoom={16}
      >
        {points.map((point, i) => (
          <MapMarker key={i} at={point}>
            <View
              style={{
                backgroundColor: colors.primary,
                borderRadius: 14,
                padding: 4,
                minWidth: 28,
              }}
            >
              <Text size="small" weight="bold" align="center" color="buttonText">
                {i + 1}
              </Text>
            </View>
          </MapMarker>
        ))}
      </MapView>
    </Suspense>
  );
}
