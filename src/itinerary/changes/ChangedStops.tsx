/*
 * Draws a day's stops from a diff, with each changed row wrapped in its animation. The present
 * look of a stop comes from the caller's `drawStop`, and its former look from `GhostRow`, numbered
 * and coloured by its old place.
 */
import type { ReactNode } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import type { TripStop } from '@/records/trip';

import { RouteBadge } from '../RouteBadge';
import { RouteRow } from '../RouteRow';
import { routeTexts } from '../routeTexts';
import { AnimatedStopRow } from './AnimatedStopRow';
import type { StopDiff } from './stopDiff';

type Props = {
  diff: StopDiff;
  /** The way goes on below the stops. */
  leadsOn: boolean;
  /** A stop as it is now, by its place. */
  drawStop: (index: number, leadsOn: boolean) => ReactNode;
};

/** The stops of a day while they come, go and move. */
export function ChangedStops({ diff: { rows }, leadsOn, drawStop }: Props) {
  // Counts the rows that had an old place, so that a ghost gets its marker colour from the length
  // of the old list.
  const oldCount = rows.filter(({ oldIndex }) => oldIndex !== null).length;
  // A deleted row has no `previous`, because its `stop` is already the old one.
  return rows.map(({ kind, key, stop, previous = stop, oldIndex, newIndex }, position) => {
    const goesOn = leadsOn || position < rows.length - 1;
    // Compared with null, since index 0 is a valid place. A deleted row gives false and draws
    // nothing here.
    const now = newIndex !== null && drawStop(newIndex, goesOn);
    // Returned without a wrapper, so the key has to come from `drawStop`.
    if (kind === 'same') return now;
    // The kind is part of the key, so a stop whose change is of another kind mounts anew and its
    // animation starts afresh. A stop moved from index 3 to 0 gets a shift of 3.
    return (
      <AnimatedStopRow
        key={`${kind}:${key}`}
        kind={kind}
        shift={(oldIndex ?? 0) - (newIndex ?? 0)}
        ghost={
          oldIndex !== null && (
            <GhostRow stop={previous} index={oldIndex} count={oldCount} leadsOn={goesOn} />
          )
        }
      >
        {now}
      </AnimatedStopRow>
    );
  });
}

type GhostProps = { stop: TripStop; index: number; count: number; leadsOn: boolean };

/** A stop as it was. */
function GhostRow({ stop, index, count, leadsOn }: GhostProps) {
  const t = useTexts(routeTexts, commonTexts);
  const label = t('trip.route_count', { current: index + 1 });
  const title = t('common.labelled', { label, text: stop.name });
  return (
    <RouteRow
      title={title}
      leadsOn={leadsOn}
      badge={<RouteBadge fill={getMarkerColor(index, count)} number={index + 1} />}
    >
      <Text weight="medium" color="textSecondary" numberOfLines={2}>
        {title}
      </Text>
    </RouteRow>
  );
}
