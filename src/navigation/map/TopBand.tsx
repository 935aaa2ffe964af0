import { View } from 'react-native';

import { willArriveAfterClosing } from '@/trips/timing/openNow';

import type { NavigationState } from '../engine/navigationEngine';
import { ByTransit } from '../panels/ByTransit';
import { LastMileBanner } from '../panels/LastMileBanner';
import { ManeuverBar } from '../panels/ManeuverBar';
import { NavigationWarnings } from '../panels/NavigationWarnings';
import { RerouteCard, useNewWay } from '../panels/RerouteCard';
import type { GuidedMode } from '../panels/travelModes';
import { type Destination, type GoalHours, shownLastMile } from './guidance';

interface Props {
  state: NavigationState;
  destination: Destination;
  hours: GoalHours | null;
  mode: GuidedMode;
  isByTransit: boolean;
  mapBearing: number;
  /** Kept free beside what there is to know, for the buttons of a low window. */
  noticeEnd: number;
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
}: Props) {
  const { isTracking, nextManeuver, progress, reroute, source } = state;
  const newWay = useNewWay(reroute);
  const lastMile = shownLastMile(state, destination);
  const closing =
    hours && progress
      ? willArriveAfterClosing(hours.hours, hours.timezone, progress.etaSeconds)
      : null;
  return (
    <>
      {lastMile && (
        <LastMileBanner
          lastMile={lastMile}
          destinationName={destination.name}
          mapBearing={mapBearing}
          isOffline={!!source?.startsWith('offline')}
        />
      )}
      {!lastMile && isTracking && nextManeuver && <ManeuverBar nextManeuver={nextManeuver} />}
      <View style={{ marginEnd: noticeEnd, pointerEvents: 'none' }}>
        {isByTransit && <ByTransit />}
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
