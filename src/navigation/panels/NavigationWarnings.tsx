import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius } from '@/core/ui/scale';
import { clock } from '@/platform/clock/clock';
import type { ClosingTimeStatus } from '@/trips/timing/openNow';

import type { NavigationState } from '../engine/navigationEngine';
import { distanceAhead } from '../route/distanceAhead';
import { instructionTexts } from '../route/instructionTexts';
import type { TravelMode } from '../route/travel';
import { directionWord } from './directionWords';
import { guidanceTexts } from './guidanceTexts';
import { Notice } from './Notice';
import { panelLook } from './panelLook';
import { TurnSign } from './TurnSign';

interface Props {
  state: NavigationState;
  mode: TravelMode;
  /** Whoever is led straight follows no road. */
  onLastMile: boolean;
  /** Whoever is just told of another way knows that they left the first. */
  hasNewWay: boolean;
  closing: ClosingTimeStatus | null;
}

export function NavigationWarnings({ state, mode, onLastMile, hasNewWay, closing }: Props) {
  const { isRecalculating, isTooFarFromRoute, progress, source } = state;
  const isOffline = !!source?.startsWith('offline') && !onLastMile;
  const isQuiet = isRecalculating || isTooFarFromRoute;
  return (
    <>
      {isRecalculating && <Recalculating />}
      {!isQuiet && !onLastMile && !hasNewWay && state.isTracking && progress?.isOffRoute && (
        <OffRoute state={state} />
      )}
      {!isQuiet && isOffline && (
        <OfflineRoute isOnRoads={source === 'offline-road-file'} mode={mode} />
      )}
      {closing && (closing.willArriveAfterClosing || closing.closingSoon || closing.opensAt) && (
        <Closing {...closing} />
      )}
      {isTooFarFromRoute && !isRecalculating && <TooFar bearing={state.bearingToRoute} />}
    </>
  );
}

function Recalculating() {
  const t = useTexts(instructionTexts);
  return <Notice ground={panelLook.search} title={t('navigation.recalculating')} />;
}

function OffRoute({ state: { bearingToRoute, progress } }: { state: NavigationState }) {
  const t = useTexts(instructionTexts, guidanceTexts);
  const locale = useLocale();
  const metres = progress?.distanceFromRoute ?? Infinity;
  const hint =
    bearingToRoute !== null && Number.isFinite(metres)
      ? t('navigation.off_route_hint', {
          distance: distanceAhead(locale, metres),
          direction: directionWord(locale, bearingToRoute),
        })
      : null;
  return (
    <Notice ground={panelLook.lost} icon="warning" title={t('navigation.off_route')} text={hint} />
  );
}

const NEWS_MS = 12_000;

function OfflineRoute({ isOnRoads, mode }: { isOnRoads: boolean; mode: TravelMode }) {
  const t = useTexts(guidanceTexts);
  const [isKnown, setKnown] = useState(false);
  useEffect(() => clock.after(NEWS_MS, () => setKnown(true)), []);
  if (!isOnRoads)
    return (
      <Notice
        ground={panelLook.savedStreets}
        small={isKnown}
        icon="cloud-off"
        title={t('navigation.offline_title')}
        text={t('navigation.offline_fallback')}
      />
    );
  return (
    <Notice
      ground={panelLook.savedStreets}
      small={isKnown}
      icon="cloud-off"
      title={t('navigation.offline_road_route')}
      text={t(
        mode === 'WALKING'
          ? 'navigation.offline_road_route_walk_hint'
          : 'navigation.offline_road_route_drive_hint',
      )}
    />
  );
}

function Closing(status: ClosingTimeStatus) {
  const t = useTexts(guidanceTexts);
  const { willArriveAfterClosing, minutesUntilClose, closingTime, arrivalTime, opensAt } = status;
  const opens = opensAt && t('navigation.opens_at', { time: opensAt });
  const title = willArriveAfterClosing
    ? t('navigation.arrives_after_closing')
    : (opens ?? t('navigation.closing_soon', { minutes: minutesUntilClose }));
  const times = [
    opens ?? (closingTime && t('navigation.closes_at', { time: closingTime })),
    arrivalTime && t('navigation.arrival_time', { time: arrivalTime }),
  ];
  return (
    <Notice
      ground={panelLook.closing}
      icon="clock"
      title={title}
      text={times.filter((time) => time && time !== title).join(' • ')}
    />
  );
}

function TooFar({ bearing }: { bearing: number | null }) {
  const t = useTexts(guidanceTexts);
  const locale = useLocale();
  return (
    <Notice
      ground={panelLook.far}
      icon="warning"
      title={t('navigation.too_far_from_route')}
      text={
        bearing === null
          ? null
          : t('navigation.head_direction', { direction: directionWord(locale, bearing) })
      }
    >
      {bearing !== null && (
        <View style={[styles.badge, { transform: [{ rotate: `${Math.round(bearing)}deg` }] }]}>
          <TurnSign turn="straight" size={22} />
        </View>
      )}
    </Notice>
  );
}

const styles = StyleSheet.create({
  badge: {
    width: 40,
    height: 40,
    borderRadius: radius.round,
    backgroundColor: 'rgba(0, 0, 0, 0.25)',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
