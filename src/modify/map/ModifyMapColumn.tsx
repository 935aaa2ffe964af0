/*
 * Chooses what the room beside the days shows: the whole route, the stops of one day, or a text if
 * that day has none. The position in view first passes through `useRested` and is then looked up
 * among the resolved days. An open route section or a day at sea leads to MapPreview, without its
 * list. Nothing is drawn in the map area until its height has been measured.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { clock } from '@/platform/clock/clock';

import { resolveDraftDays, stripRegionContext } from '../draft/draftDays';
import { draftMapTexts } from './draftMapTexts';
import { GroupedMap } from './GroupedMap';
import { MapPlaceholder } from './MapPlaceholder';
import { MapPreview, type MapPreviewProps } from './MapPreview';

interface ModifyMapColumnProps extends Pick<
  MapPreviewProps,
  'draft' | 'preference' | 'highlightedDays' | 'onDayClick'
> {
  /** The position of the day in view, or null. */
  focusedPosition: number | null;
  /** The section with the overview of the route is open. */
  routeOpen: boolean;
  dimmed?: boolean;
}

const REST_MS = 300;

/** The value once it has rested: who scrolls past ten days wants no map of each. */
function useRested<T>(value: T): T {
  // Starts with the value itself, so the first day shows without a wait.
  const [rested, setRested] = useState(value);
  // What clock.after returns becomes the cleanup of the effect, which React runs before the effect
  // of the next value. A position that changes again within 300 ms is thus passed over.
  useEffect(() => clock.after(REST_MS, () => setRested(value)), [value]);
  return rested;
}

/** The map beside the days on a wide screen: it shows the day that is being read. */
export function ModifyMapColumn({
  focusedPosition,
  routeOpen,
  dimmed = false,
  ...overview
}: ModifyMapColumnProps) {
  const t = useTexts(draftMapTexts);
  // Zero until the first layout, which holds the map back. Rounding turns 400.4 into 400, so
  // fractions of a point don't resize it.
  const [height, setHeight] = useState(0);
  const { days } = resolveDraftDays(overview.draft, overview.preference);
  // Only the position waits. The days come straight from the draft, so an edit of the day in view
  // shows at once.
  const focused = useRested(focusedPosition);
  // A null position, or one that no longer exists after an edit, falls back to the first day. With
  // no days at all `day` is undefined, and the column shows the route.
  const day = days.find(({ position }) => position === focused) ?? days[0];
  const isOfDay = !!day && !routeOpen;
  // A day at sea counts for the title but not for the map: its name stands above the markers of
  // the whole route.
  const showsDay = isOfDay && !day.at_sea;

  return (
    <View testID="modify-map-column" style={[styles.column, dimmed && styles.dimmed]}>
      <View style={styles.header}>
        <Text heading weight="bold" numberOfLines={1} style={styles.title}>
          {isOfDay ? day.name : t('modify.route_overview')}
        </Text>
        <Badge text={t(showsDay ? 'modify.map_follows_day' : 'modify.route_overview_subtitle')} />
      </View>
      <View
        style={styles.map}
        onLayout={({ nativeEvent }) => setHeight(Math.round(nativeEvent.layout.height))}
      >
        {height > 0 &&
          (!showsDay ? (
            <MapPreview {...overview} height={height} showDayList={false} />
          ) : day.stops.length ? (
            <GroupedMap
              route={stripRegionContext(day.stops)}
              updatedAt={overview.draft?.updated_at}
              height={height}
            />
          ) : (
            <MapPlaceholder height={height} text={t('map_preview.no_stops')} />
          ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, gap: space.m },
  dimmed: { opacity: 0.6 },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  map: { flex: 1 },
});
