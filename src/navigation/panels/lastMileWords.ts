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

function lastMileTitle(name: string, { distance, bearing }: LastMileStatus): string {
  const locale = getCurrentLocale();
  return t('navigation.last_mile_title', {
    name,
    distance: distanceAhead(locale, distance),
    direction: directionWord(locale, bearing),
  });
}

export function lastMileLines(name: string, lastMile: LastMileStatus) {
  const title = lastMileTitle(name, lastMile);
  const degrees = headingDegrees(lastMile.bearing);
  if (lastMile.kind === 'no-road')
    return {
      title: t('navigation.no_road_route'),
      subtitle: `${title} · ${t('navigation.head_degrees', { degrees })}`,
    };
  const hint = t('navigation.last_mile_no_track', { degrees });
  return { title, subtitle: `${t('navigation.road_ends_here')} ${hint}` };
}

/** What is said when the road ends. */
export function lastMileAnnouncement(name: string, lastMile: LastMileStatus): string {
  const why =
    lastMile.kind === 'no-road'
      ? `${t('navigation.no_road_route')}.`
      : t('navigation.road_ends_here');
  return `${why} ${lastMileTitle(name, lastMile)}`;
}
