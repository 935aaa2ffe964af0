/*
 * Resolves the days of a draft, builds a route from them, and shows it as a map, a legend and a
 * list. A press on a marker or on a row of the list ends in `open`, which finds the day and tells
 * the caller its position. GroupedMap reports back through `setGeocoding` while it looks up
 * places, and a cover then lies over the map. Without a route a placeholder stands in for all of
 * this.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { RoutePointsList } from '@/itinerary/RoutePointsList';
import type { TripDraft } from '@/records/draft';
import type { DayItinerary, RoutePoint, UserTrip } from '@/records/trip';

import { resolveDraftDays } from '../draft/draftDays';
import { buildRouteFromDraft } from '../draft/draftRoute';
import { ChangedLegend } from './ChangedLegend';
import { draftMapTexts } from './draftMapTexts';
import { GroupedMap } from './GroupedMap';
import { MapPlaceholder } from './MapPlaceholder';

export interface MapPreviewProps {
  draft: TripDraft | null | undefined;
  /** The saved trip: its days stand in for those of an empty draft. */
  preference: UserTrip | null | undefined;
  /** The numbers of the days that the assistant changed. */
  highlightedDays?: readonly number[];
  /** Told the position of a day, not its number. */
  onDayClick?: (position: number) => void;
  /**
   * Used for the map and for the placeholder alike, so an emptied draft keeps the same room.
   */
  height?: number;
  /**
   * Without the list the legend floats over the map, if there is one.
   */
  showDayList?: boolean;
  showMap?: boolean;
}

/** The way of a trip being changed: where each day ends, on a map and day by day. */
export function MapPreview({
  draft,
  preference,
  highlightedDays = [],
  onDayClick,
  height = 250,
  showDayList = true,
  showMap = true,
}: MapPreviewProps) {
  const t = useTexts(draftMapTexts);
  const { colors } = useColors();
  // Set from an effect in GroupedMap. The cover that reads it is drawn only along with the map.
  const [isGeocoding, setGeocoding] = useState(false);
  const { days } = resolveDraftDays(draft, preference);
  // Worked out at render and not kept in state, so it can't fall behind an edit of the draft.
  const route = buildRouteFromDraft(days);

  // This return has to stay below the hooks, which React needs in the same order at each render. A
  // draft with nothing but a day at sea ends here too, as its route has no points.
  if (!route.length)
    return (
      <View testID="map-preview">
        <MapPlaceholder
          testID="map-preview-empty"
          height={height}
          text={t('map_preview.no_route_data')}
        />
      </View>
    );

  // Goes by the id of the day, since number and position differ: day 4 of an unbroken draft has
  // position 3. A marker can stand for several stops, of which the map passes the first, so one
  // shared by days 1 and 4 opens day 1. A point that matches no day opens nothing.
  function open(point: RoutePoint | undefined) {
    const day = days.find(({ id }) => id === point?.day_itinerary_id);
    if (day) onDayClick?.(day.position);
  }
  return (
    <View testID="map-preview" style={styles.all}>
      {showMap && (
        <View>
          <GroupedMap
            route={route}
            days={days}
            highlightedDays={highlightedDays}
            updatedAt={draft?.updated_at}
            height={height}
            onMarkerPress={({ stops }) => open(stops[0])}
            onGeocodingChange={setGeocoding}
          />
          {isGeocoding && (
            <View style={[styles.cover, { backgroundColor: colors.cardBackground }]}>
              <ActivityIndicator size="small" color={colors.primary} />
              <Text size="small" color="textSecondary">
                {t('map_preview.loading_map')}
              </Text>
            </View>
          )}
        </View>
      )}
      {route.some(({ day }) => highlightedDays.includes(day)) && (
        // Without a list the map has all the room that there is.
        <ChangedLegend floats={showMap && !showDayList} />
      )}
      {showDayList && (
        <RoutePointsList
          route={route}
          dayItineraries={days.map(
            ({ id, day, position, name, at_sea, overnight_aboard }): DayItinerary => ({
              // The list compares ids, and never sends them.
              id: id as number,
              day_number: day,
              day_index: position,
              name,
              at_sea,
              overnight_aboard,
            }),
          )}
          onPointClick={(_, point) => open(point)}
        />
      )}
    </View>
  );
}

/**
 * The cover fills its parent, which holds only the map, so the list stays in reach during a
 * lookup. At an opacity of 0.9 the map still shows through a little.
 */
const styles = StyleSheet.create({
  all: { gap: space.m },
  cover: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.l,
    opacity: 0.9,
  },
});
