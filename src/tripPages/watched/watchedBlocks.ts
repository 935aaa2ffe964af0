/*
 * Lists the cards of a watched trip's page, each with the condition under which it is shown. The
 * map and `NoSignYet` ask the same `hasWay`, one of them negated, so exactly one of the two fills
 * the map's place.
 */
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';

import type { Block } from '../frame/tripPage.types';
import { MapBlock } from '../overview/blocks/MapBlock';
import type { Overview } from '../overview/overview.types';
import { AlertsButton } from './AlertsButton';
import { LastSign } from './LastSign';
import { NoSignYet } from './NoSignYet';
import { WatchedPlan } from './WatchedPlan';

const hasWay = ({ trip }: Overview) => getMapRouteForTrip(trip).length > 0;

/** For somebody who worries: where they are, since when, and then what they had planned. */
export const watchedBlocks: Block<Overview>[] = [
  { key: 'map', place: 'map', when: hasWay, View: MapBlock },
  { key: 'noSign', place: 'map', when: (page) => !hasWay(page), View: NoSignYet },
  { key: 'lastSign', place: 'page', when: () => true, View: LastSign },
  {
    key: 'alerts',
    place: 'page',
    // A field that is missing counts as no, which leaves the button out.
    when: ({ trip }) => !!trip.watch_over_me_can_watch,
    View: AlertsButton,
  },
  { key: 'plan', place: 'page', when: () => true, View: WatchedPlan },
];
