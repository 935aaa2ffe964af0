import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useTabClearance } from '@/core/ui/useLayout';
import { DayMap } from '@/maps/view/DayMap';
import { photoOf } from '@/trips/facts/dayPhotos';
import { MapPeek } from '@/tripPages/frame/MapPeek';

import type { DayPage } from '../day.types';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

/** Low enough for the first stops to show below it. */
export const DAY_MAP_HEIGHT = 190;

/** The stops on the map. A marker tells what it is, and leads to the stop in the list. */
export function DayMapBlock({ page }: { page: DayPage }) {
  const { day, tripId, tripType, shareToken, isWide, offline, selected, select, showStop } = page;
  const t = useTexts(stopKindTexts);
  const clearance = useTabClearance(0);
  const peeks = (selected?.indices ?? []).flatMap((index) => {
    const stop = day.destinations?.[index];
    if (!stop) return [];
    const lead = t(stopKindOf(stop).text);
    const onOpen = () => showStop(index);
    return { key: index, lead, name: stop.name ?? '', photo: photoOf(stop), onOpen };
  });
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
        overlay={
          peeks.length > 0 && (
            <MapPeek peeks={peeks} icon="chevron-down" lift={isWide ? clearance : 0} />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
