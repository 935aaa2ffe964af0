import { StyleSheet, View } from 'react-native';

import { DayMap } from '@/maps/view/DayMap';

import type { DayPage } from '../day.types';
import { dayMapLayers } from '../../mapLayers';

/** Low enough for the first stops to show below it. */
export const DAY_MAP_HEIGHT = 190;

/** The stops on the map. A marker tells what it is, and leads to the stop in the list. */
export function DayMapBlock({ page }: { page: DayPage }) {
  const { day, trip, address, isWide, offline, selected, select } = page;
  return (
    <View style={isWide && styles.fill}>
      <DayMap
        day={day}
        trip={{ ...address, publicSource: trip?.public_source }}
        height={isWide ? 'fill' : DAY_MAP_HEIGHT}
        isOffline={offline}
        selected={selected}
        onSelect={select}
        layers={dayMapLayers}
        page={page}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
