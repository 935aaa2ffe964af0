/*
 * Puts the whole navigation screen together: the engine's state comes in through useNavigation and
 * goes out to the voice, the camera, the map and the panels. The panels report their measured
 * heights, and from these follow how much of the map is covered, where the buttons go and whether
 * the street's name has room. On arrival the panels give way to one overlay while the map stays;
 * an error takes the place of everything, though the engine lives on.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useStore } from '@/core/tools/useStore';
import { space } from '@/core/ui/scale';
import { isRightToLeft } from '@/platform/language/direction';
import { StatusBar } from '@/platform/screen/statusBar';

import type { Journey } from '../engine/navigationEngine';
import { useNavigation } from '../engine/useNavigation';
import { ArrivalOverlay } from '../panels/ArrivalOverlay';
import { CurrentStreetPill } from '../panels/CurrentStreetPill';
import { lastMileAnnouncement } from '../panels/lastMileWords';
import { MapControls } from '../panels/MapControls';
import { NavigationBottomBar } from '../panels/NavigationBottomBar';
import { NavigationCompass } from '../panels/NavigationCompass';
import { NavigationErrorView } from '../panels/NavigationErrorView';
import { BUTTON_SIZE, PANEL_WIDTH } from '../panels/panelLook';
import { TravelModeButton } from '../panels/TravelModeButton';
import type { GuidedMode } from '../panels/travelModes';
import { relativeHeading } from './cameraRules';
import { createFollowCamera } from './followCamera';
import {
  type Destination,
  endsOffRoad,
  type GoalHours,
  headingsOf,
  shownLastMile,
} from './guidance';
import { NavigationMap } from './NavigationMap';
import { RouteOnGround } from './RouteOnGround';
import { TopBand } from './TopBand';
import { useNavigationVoice } from './useNavigationVoice';

interface Props {
  journey: Journey;
  destination: Destination;
  tripId: number | null;
  hours: GoalHours | null;
  mode: GuidedMode;
  /**
   * Called with the chosen mode; this view keeps none of its own and shows whatever mode comes
   * back in.
   */
  onModeChange: (mode: GuidedMode) => void;
  /** Looks for the way anew: the one that is shown may begin anywhere. */
  onRetry: () => void;
  onClose: () => void;
}

/** A wide window has room for the panels beside the map. */
const isWide = (width: number, height: number) => width > (width > height ? 640 : 700);

/** What the turn after the next one and the name of the street take between the panels. */
const STREET_ROOM = 104;

/** Leads a traveller along a route, from the first metre to the goal. */
export function NavigationView({ journey, destination, tripId, hours, ...rest }: Props) {
  const { mode, onModeChange, onRetry, onClose } = rest;
  const { engine, state } = useNavigation(journey);
  const { progress, nextManeuver, userPosition, speed, isTracking, hasArrived, reroute } = state;
  // Both are compass directions, or null where none is known. Before they are drawn the map's
  // bearing is taken off: a heading of 90 on a map turned to 350 is drawn at 100.
  const { heading, facing } = headingsOf(state);
  const approximate = endsOffRoad(state, destination);

  const [isVoiceOn, setVoiceOn] = useState(true);
  // The words are worked out from the state that the voice hands in, not from the one of this
  // render. Without a last mile to show, the empty value is passed on and there is no
  // announcement.
  useNavigationVoice(engine, isVoiceOn, (now) => {
    const lastMile = shownLastMile(now, destination);
    return lastMile && lastMileAnnouncement(destination.name, lastMile);
  });

  const [camera] = useState(createFollowCamera);
  const { isFollowing, bearing } = useStore(camera);
  // An effect event reads the newest speed, mode and distance to the turn without being run by
  // them. A change of mode alone therefore reaches the camera only with the next position or
  // heading.
  const follow = useEffectEvent(() => {
    if (!userPosition || !isTracking) return;
    const distanceToTurn = nextManeuver?.distanceMeters;
    camera.follow({ at: userPosition, heading, speed, distanceToTurn, mode });
  });
  // Runs for a new position or heading, and when tracking begins or ends; follow itself does
  // nothing without a position or while tracking is off.
  useEffect(() => follow(), [userPosition, heading, isTracking]);
  useEffect(() => {
    if (reroute) camera.showNewWay();
  }, [camera, reroute]);

  const { width, height } = useWindowDimensions();
  // The heights are 0 until the first layout and are set again with each later one. barHeight is
  // the bottom bar alone, footHeight the bar with the row of street and buttons above it.
  const [barHeight, setBarHeight] = useState(0);
  // topHeight is only the part that says what to do next; bandHeight is the whole band with its
  // notices.
  const [topHeight, setTopHeight] = useState(0);
  const [bandHeight, setBandHeight] = useState(0);
  const [footHeight, setFootHeight] = useState(0);
  // This return has to stay below all the hooks, which React needs in the same number and order at
  // each render. A missing permission is handed to the caller's onRetry; after other errors the
  // same engine is started again.
  if (state.error)
    return (
      <NavigationErrorView
        error={state.error}
        onRetry={state.error === 'permission' ? onRetry : () => void engine.start()}
        onClose={onClose}
      />
    );

  // The limit depends on how the window lies: at a width of 680 the panels stand beside the map if
  // the window is wider than high, but across it if it is upright.
  const isBeside = isWide(width, height);
  const side = isBeside ? PANEL_WIDTH : 0;
  // Panels at the side cover nothing of the map's foot, so the bar's height counts only when it
  // lies across.
  const bottom = isBeside ? 0 : barHeight;
  const panels = [styles.panels, isBeside ? styles.beside : styles.across];
  // What is free between the two panels: in a window 640 high with 180 above and 120 below, 340
  // are left. From 104 on the street is shown, but not off the route, where its name would belong
  // to a road the traveller is not on.
  const between = height - topHeight - barHeight;
  const isOnStreet = isTracking && !progress?.isOffRoute && between >= STREET_ROOM;
  const street = isOnStreet && nextManeuver?.currentStreet;
  // Made once and placed in one of two spots: in the far corner when the panels are at the side,
  // else right above the bottom bar.
  const controls = (
    <MapControls
      room={isBeside ? height : between}
      isFollowing={isFollowing}
      onZoom={camera.zoomBy}
      onRecenter={camera.recenter}
      compass={<NavigationCompass mapBearing={bearing} heading={heading} />}
    >
      <TravelModeButton mode={mode} onChange={onModeChange} />
    </MapControls>
  );
  // The side panel stands at the start, which is the right edge in a language written from right
  // to left. The sign takes a start and turns by itself, but covered has fixed sides and must be
  // swapped by hand. Notices keep a button's width free only where band and foot together are
  // higher than the window and would meet.
  return (
    <View style={styles.fill}>
      <StatusBar style="light" />
      <NavigationMap
        camera={camera}
        at={userPosition ?? journey.route.path[0]}
        tripId={tripId}
        isOffline={journey.route.isOffline}
        sign={{ start: side + space.s, bottom: bottom + space.s }}
        covered={{
          bottom,
          ...(isRightToLeft() ? { left: 0, right: side } : { left: side, right: 0 }),
        }}
      >
        <RouteOnGround
          state={state}
          goal={destination}
          heading={relativeHeading(heading, bearing)}
          facing={relativeHeading(facing, bearing)}
          showsDistance={approximate}
        />
      </NavigationMap>
      {hasArrived ? (
        <ArrivalOverlay destinationName={destination.name} onExit={onClose} />
      ) : (
        <>
          <View
            style={[panels, styles.top]}
            onLayout={({ nativeEvent }) => setBandHeight(nativeEvent.layout.height)}
          >
            <TopBand
              state={state}
              destination={destination}
              hours={hours}
              mode={mode}
              isByTransit={!!journey.isByTransit}
              mapBearing={bearing}
              noticeEnd={!isBeside && bandHeight + footHeight > height ? BUTTON_SIZE + space.m : 0}
              onDepth={setTopHeight}
            />
          </View>
          {isBeside && <View style={styles.corner}>{controls}</View>}
          <View
            style={[panels, styles.foot]}
            onLayout={({ nativeEvent }) => setFootHeight(nativeEvent.layout.height)}
          >
            <View style={styles.over}>
              <View style={styles.street}>{street && <CurrentStreetPill street={street} />}</View>
              {!isBeside && controls}
            </View>
            <View onLayout={({ nativeEvent }) => setBarHeight(nativeEvent.layout.height)}>
              <NavigationBottomBar
                progress={progress}
                speed={speed}
                destinationName={destination.name}
                timezone={hours?.timezone}
                approximate={approximate || state.isRejoining}
                isVoiceOn={isVoiceOn}
                onToggleVoice={() => setVoiceOn((is) => !is)}
                onExit={onClose}
              />
            </View>
          </View>
        </>
      )}
    </View>
  );
}

/**
 * With box-none the containers let touches through to the map and only what is in them can be
 * pressed. The street's name takes no touches at all.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  panels: { position: 'absolute', start: 0, pointerEvents: 'box-none' },
  across: { end: 0 },
  beside: { width: PANEL_WIDTH },
  top: { top: 0 },
  foot: { bottom: 0 },
  corner: { position: 'absolute', end: space.l, bottom: space.l, pointerEvents: 'box-none' },
  over: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: space.s,
    padding: space.m,
    pointerEvents: 'box-none',
  },
  street: { flex: 1, alignItems: 'center', pointerEvents: 'none' },
});
