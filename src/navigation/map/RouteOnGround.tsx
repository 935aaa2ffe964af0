/*
 * Draws the navigation's own things on the map: the road ahead, the dashed line where no road
 * leads, the line back to a route that was left, the goal and the traveller. The state is split
 * into road and offRoad by routeDisplayLines, and the road is then cut in two, so that a new
 * position changes only the short piece next to the traveller. Nothing is kept between renders;
 * all follows from the state.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { lineAlong } from '@/maps/view/mapPoints';
import { mapTexts } from '@/maps/view/mapTexts';
import { CurrentLocationMarker } from '@/maps/view/markers/CurrentLocationMarker';
import { Line, Marker } from '@/maps/view/surface';
import type { Point } from '@/platform/map/map.types';
import { metresBetween, type Position } from '@/trips/facts/position';

import type { NavigationState } from '../engine/navigationEngine';
import { lastMileTexts } from '../panels/lastMileTexts';
import { distanceAhead } from '../route/distanceAhead';
import { type RoadAhead, routeDisplayLines } from '../route/routeLines';

const ROUTE = '#4285F4';
const EDGE = { light: '#1b57c2', dark: '#0b2f73' };
const BACK_TO_ROUTE = '#FF9800';
const FLAG = '#E53935';

/**
 * The map wants longitude first, the opposite of how a position is usually said.
 */
const toPoint = ({ latitude, longitude }: Position): Point => [longitude, latitude];
/**
 * One point makes no line, so a road with less than two gives an empty list.
 */
const linesOf = (road: Position[]): Point[][] =>
  road.length > 1 ? [lineAlong(road, toPoint)] : [];

interface Props {
  state: NavigationState;
  goal: Position;
  /** Seen on the map, which may be turned. */
  heading: number | null;
  facing: number | null;
  showsDistance: boolean;
}

/** The way ahead, its goal and the traveller. */
export function RouteOnGround({ state, goal, heading, facing, showsDistance }: Props) {
  const t = useTexts(mapTexts);
  const { route, progress, userPosition: at, lastMile, nearestRoutePoint } = state;
  // The parts depend on the nearest point of the path and on whether the traveller has left the
  // route or is on the last mile. Before the first position, nearest and at may be missing.
  const { road, offRoad } = routeDisplayLines(route, {
    nearest: progress?.nearestPointIndex,
    at,
    isOffRoute: !!progress?.isOffRoute,
    onLastMile: !!lastMile,
  });
  // The lines off the road and back to the route stay mounted and get an empty list when there is
  // nothing to show. The goal's marker is anchored at its bottom, so the foot of the pole marks
  // the place and not the middle of the flag. Without a heading the traveller's arrow points up
  // the screen.
  return (
    <>
      <Road path={route.path} ahead={road} />
      <Line
        id="off-road"
        lines={offRoad ? [lineAlong(offRoad, toPoint)] : []}
        color={ROUTE}
        width={6}
        dash={[0.4, 2]}
      />
      <Line
        id="back-to-route"
        lines={at && nearestRoutePoint ? [lineAlong([at, nearestRoutePoint], toPoint)] : []}
        color={BACK_TO_ROUTE}
        width={4}
        dash={[2, 2]}
      />
      <Marker at={toPoint(goal)} anchor="bottom">
        <View style={styles.goal}>
          <View style={styles.flag}>
            <Icon name="flag" size={20} tint="#ffffff" filled />
          </View>
          <View style={styles.pole} />
        </View>
      </Marker>
      {showsDistance && offRoad && <StraightLineLabel line={offRoad} />}
      {at && (
        <Marker at={toPoint(at)} level={1}>
          <View
            accessible
            accessibilityRole="image"
            accessibilityLabel={t('map.you_are_here')}
            style={styles.traveller}
          >
            <CurrentLocationMarker
              variant="navigation"
              heading={heading ?? 0}
              facingHeading={facing}
            />
          </View>
        </Marker>
      )}
    </>
  );
}

/** Between two points of the path where what is drawn of it may begin anew. */
const STRETCH = 1000;

/** A long way would keep a phone busy if its map got all of it anew with each position. */
function Road({ path, ahead }: { path: Position[]; ahead: RoadAhead }) {
  const { colorScheme } = useColors();
  // from and to are indexes into the path, both included; start, if there is one, is a place
  // before from that need not be on the path.
  const { start, from, to } = ahead;
  // The next border after from, but not beyond to. From 998 it is 1000, and from 1000 it is
  // already 2000, so the near part is never more than a stretch long. While from moves within a
  // stretch the border stays, and with it the far part.
  const far = Math.min(to, (Math.floor(from / STRETCH) + 1) * STRETCH);
  // The point at far belongs to both parts, for slice leaves out its end: without the + 1 a gap
  // would be seen between them.
  const near = path.slice(from, far + 1);
  const nearLines = linesOf(start ? [start, ...near] : near);
  // In the last stretch far equals to, which leaves a single point here and so no far line; the
  // near part then reaches the goal's end of the road.
  const farLines = linesOf(path.slice(far, to + 1));
  // The edges come before the route itself, so that the line of 8 lies on the one of 12 and leaves
  // a rim of 2 on each side.
  return (
    <>
      <Line id="far-route-edge" lines={farLines} color={EDGE[colorScheme]} width={12} />
      <Line id="route-edge" lines={nearLines} color={EDGE[colorScheme]} width={12} />
      <Line id="far-route" lines={farLines} color={ROUTE} width={8} />
      <Line id="route" lines={nearLines} color={ROUTE} width={8} />
    </>
  );
}

function StraightLineLabel({ line: [from, to] }: { line: [Position, Position] }) {
  const t = useTexts(lastMileTexts);
  const locale = useLocale();
  const { colors } = useColors();
  // The label sits halfway between the two ends: between the latitudes 38.70 and 38.72 it is at
  // 38.71. Its distance is the one through the air, not along a road.
  const middle = {
    latitude: (from.latitude + to.latitude) / 2,
    longitude: (from.longitude + to.longitude) / 2,
  };
  return (
    <Marker at={toPoint(middle)}>
      <View style={[styles.label, { backgroundColor: colors.cardBackground }]}>
        <Text size="small" weight="bold" color="primary" numberOfLines={1}>
          {t('navigation.straight_line_distance', {
            distance: distanceAhead(locale, metresBetween(from, to)),
          })}
        </Text>
      </View>
    </Marker>
  );
}

/**
 * What stands on the map takes no touches, so that a finger on the flag or the label still moves
 * the map.
 */
const styles = StyleSheet.create({
  goal: { alignItems: 'center', pointerEvents: 'none' },
  flag: {
    padding: 7,
    borderWidth: 2,
    borderColor: '#ffffff',
    borderRadius: radius.round,
    backgroundColor: FLAG,
  },
  pole: { width: 3, height: 12, backgroundColor: FLAG },
  traveller: { pointerEvents: 'none' },
  label: {
    paddingVertical: 2,
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    pointerEvents: 'none',
  },
});
