import { StyleSheet, View } from 'react-native';

import { DayMap } from '@/maps/view/DayMap';

import type { DayPage } from '../day.types';
import { StopPeek } from './StopPeek';

/** Low enough to leave the stops their room while it stays in sight. */
export const DAY_MAP_HEIGHT = 236;

/** The stops on the map. A marker tells what it is, and leads to the stop in the list. */
export function DayMapBlock({ page }: { page: DayPage }) {
  const { day, tripId, tripType, shareToken, isWide, offline, selected, select, showStop } = page;
  return (
    <View style={isWide && styles.fill}>
      <DayMap
        day={day}
        tripId={tripId}
        tripType={tripType}
        shareToken={shareToken}
        height={isWide ? 'fill' : DAY_MAP_HEIGHT}
        isOffline={offline}
        selected={selected}
        onSelect={select}
        overlay={selected && <StopPeek day={day} indices={selected.indices} onOpen={showStop} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
