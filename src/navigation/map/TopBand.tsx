/*
 * Stacks what lies over the top of the map: the next turn or the last mile first, then the
 * notices. Both views of the way are drawn from the same state, and the last mile goes before the
 * turn. Only the first part is measured and reported through onDepth, so that notices coming and
 * going do not count as depth.
 */
import { View } from 'react-native';

import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import { willArriveAfterClosing } from '@/trips/timing/openNow';

import type { NavigationState } from '../engine/navigationEngine';
import { ByTransit } from '../panels/ByTransit';
import { LastMileBanner } from '../panels/LastMileBanner';
import { ManeuverBar, TurnAfter } from '../panels/ManeuverBar';
import { NavigationWarnings } from '../panels/NavigationWarnings';
import { RerouteCard, useNewWay } from '../panels/RerouteCard';
import type { GuidedMode } from '../panels/travelModes';
import { type Destination, type GoalHours, shownLastMile } from './guidance';

const MINUTE = 60_000;

interface Props {
  state: NavigationState;
  destination: Destination;
  hours: GoalHours | null;
  mode: GuidedMode;
  isByTransit: boolean;
  mapBearing: number;
  /** Kept free beside what there is to know, where the buttons on the map reach up to it. */
  noticeEnd: number;
  /** How far what to do next hangs into the screen. */
  onDepth: (points: number) => void;
}

/** What to do next, and what there is to know. */
export function TopBand({
  state,
  destination,
  hours,
  mode,
  isByTransit,
  mapBearing,
  noticeEnd,
  onDepth,
}: Props) {
  const { isTracking, nextManeuver, progress, reroute, source } = state;
  const newWay = useNewWay(reroute);
  const lastMile = shownLastMile(state, destination);
  // Null on the last mile and while tracking is off, which takes away the bar and the turn after
  // it together.
  const maneuver = !lastMile && isTracking ? nextManeuver : null;
  // Whoever rests on the way arrives later.
  const minute = useNow(() => Math.floor(clock.now() / MINUTE));
  // The minute is turned back into milliseconds and the time still needed is added to it, so the
  // answer changes even if no new position comes. Without opening hours or progress there is
  // nothing to say, which is null.
  const closing =
    hours && progress
      ? willArriveAfterClosing(hours.hours, hours.timezone, progress.etaSeconds, minute * MINUTE)
      : null;
  // The measured View is there even when it is empty, so it can report a depth of 0 once the bar
  // is gone. A new way is made known to the warnings in any case, but its card is shown only while
  // tracking.
  return (
    <>
      <View onLayout={({ nativeEvent }) => onDepth(nativeEvent.layout.height)}>
        {lastMile && (
          <LastMileBanner
            lastMile={lastMile}
            destinationName={destination.name}
            mapBearing={mapBearing}
            isOffline={!!source?.startsWith('offline')}
          />
        )}
        {maneuver && <ManeuverBar nextManeuver={maneuver} />}
      </View>
      {maneuver?.then && <TurnAfter then={maneuver.then} />}
      <View style={{ marginEnd: noticeEnd, pointerEvents: 'box-none' }}>
        {isByTransit && <ByTransit to={destination} />}
        <NavigationWarnings
          state={state}
          mode={mode}
          onLastMile={!!lastMile}
          hasNewWay={!!newWay}
          closing={closing}
        />
        {isTracking && newWay && <RerouteCard reroute={newWay} timezone={hours?.timezone} />}
      </View>
    </>
  );
}
