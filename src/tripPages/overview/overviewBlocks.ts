import { getMapRouteForTrip } from '@/trips/facts/tripRoute';

import { ChaptersBlock } from './blocks/ChaptersBlock';
import { FailedPanel } from './blocks/FailedPanel';
import { GuideBlock } from './blocks/GuideBlock';
import { MapBlock } from './blocks/MapBlock';
import { RegeneratingBanner } from './blocks/RegeneratingBanner';
import { RouteBlock } from './blocks/RouteBlock';
import { SavedCopyNote } from '../frame/SavedCopyNote';
import { TranslationBanner } from './blocks/TranslationBanner';
import { TripHeader } from './blocks/TripHeader';
import { WatchNotice, WatchNotStarted } from './blocks/WatchPanels';
import { WritingBlock } from './blocks/WritingBlock';
import { TripMenu } from './menu/TripMenu';
import type { Block } from '../frame/tripPage.types';
import type { Overview } from './overview.types';

const always = () => true;
const isPlanned = ({ trip }: Overview) => trip.state === 'planned';
const hasWay = (page: Overview) => isPlanned(page) && !!getMapRouteForTrip(page.trip).length;
const isUnvisited = (page: Overview) => isPlanned(page) && page.isWatching && !hasWay(page);

/**
 * The page of a trip, from top to bottom. A new card is a new line here: its place, when it shows,
 * and its view.
 */
export const overviewBlocks: Block<Overview>[] = [
  {
    key: 'menu',
    place: 'actions',
    when: (page) => isPlanned(page) && !page.isWatching,
    View: TripMenu,
  },
  { key: 'header', place: 'page', bleeds: true, when: always, View: TripHeader },
  { key: 'savedCopy', place: 'page', when: ({ offline }) => offline, View: SavedCopyNote },
  {
    key: 'translation',
    place: 'page',
    when: ({ trip }) => !!trip.translation_pending,
    View: TranslationBanner,
  },
  {
    key: 'withoutGuide',
    place: 'page',
    when: ({ trip }) => !!trip.places_without_guide?.length,
    View: GuideBlock,
  },
  {
    key: 'regenerating',
    place: 'page',
    when: ({ trip }) =>
      !!trip.day_itineraries?.some((day) => day.description_status === 'regenerating'),
    View: RegeneratingBanner,
  },
  { key: 'watchNotStarted', place: 'map', when: isUnvisited, View: WatchNotStarted },
  {
    key: 'watchNotice',
    place: 'page',
    when: (page) => page.isWatching && hasWay(page),
    View: WatchNotice,
  },
  { key: 'map', place: 'map', when: hasWay, View: MapBlock },
  {
    key: 'failed',
    place: 'map',
    when: ({ trip }) => trip.state === 'plan_failed',
    View: FailedPanel,
  },
  { key: 'writing', place: 'map', when: ({ isWriting }) => isWriting, View: WritingBlock },
  { key: 'route', place: 'page', when: hasWay, View: RouteBlock },
  {
    key: 'chapters',
    place: 'page',
    when: ({ isLong, isWriting, trip }) =>
      isLong && (isWriting || trip.state === 'planned' || trip.state === 'plan_failed'),
    View: ChaptersBlock,
  },
];
