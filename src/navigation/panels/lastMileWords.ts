import { getCurrentLocale } from '@/core/texts/texts';

import { distanceAhead } from '../route/distanceAhead';
import type { LastMileStatus } from '../route/offRoad';
import { directionWord } from './directionWords';
import { lastMileTexts } from './lastMileTexts';

const { t } = lastMileTexts;

/** A shorter walk from the road to a known place is its forecourt. */
export const LAST_MILE_BANNER_MIN_LEG_M = 300;

/** Whether the end of a route is led as a stretch of its own. */
export const showsOffRoadPresentation = (
  legMetres: number | undefined,
  destinationIsPinned: boolean,
): boolean =>
  legMetres !== undefined && (destinationIsPinned || legMetres >= LAST_MILE_BANNER_MIN_LEG_M);

export const headingDegrees = (bearing: number): number => Math.round(bearing) % 360;

function lastMileTitle(name: string, { kind, distance, bearing }: LastMileStatus): string {
  const locale = getCurrentLocale();
  return t(kind === 'to-route' ? 'navigation.to_route' : 'navigation.last_mile_title', {
    name,
    distance: distanceAhead(locale, distance),
    direction: directionWord(locale, bearing),
  });
}

/** Why one is led straight. */
const REASONS = {
  'last-leg': 'navigation.road_ends_here',
  'no-streets': 'navigation.no_streets_known',
  'to-route': 'navigation.no_other_way',
} as const;

export function lastMileLines(name: string, lastMile: LastMileStatus) {
  const title = lastMileTitle(name, lastMile);
  const degrees = headingDegrees(lastMile.bearing);
  if (lastMile.kind === 'no-road')
    return {
      title: t('navigation.no_road_route'),
      subtitle: `${title} · ${t('navigation.head_degrees', { degrees })}`,
    };
  const hint = t('navigation.last_mile_no_track', { degrees });
  return { title, subtitle: `${t(REASONS[lastMile.kind])} ${hint}` };
}

/** What is said when the road ends. */
export function lastMileAnnouncement(name: string, lastMile: LastMileStatus): string {
  const { kind } = lastMile;
  const why = kind === 'no-road' ? `${t('navigation.no_road_route')}.` : t(REASONS[kind]);
  return `${why} ${lastMileTitle(name, lastMile)}`;
}
