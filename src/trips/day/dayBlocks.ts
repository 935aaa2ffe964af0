/*
 * Decides which blocks make up the page of a day and in what order. The view filters this list
 * with `when` and draws what remains; `place` tells it which block may move to a column beside the
 * list.
 */
import { SavedCopyNote } from '@/trips/overview/blocks/SavedCopyNote';
import { isValidSleepPlace } from '@/trips/store/sleepPlace';

import { DayHeader } from './blocks/DayHeader';
import { DayMapBlock } from './blocks/DayMapBlock';
import { FreeDay } from './blocks/FreeDay';
import { NeighbourDays } from './blocks/NeighbourDays';
import { SleepPlace } from './blocks/SleepPlace';
import { StopsBlock } from './blocks/StopsBlock';
import type { DayBlock, DayPage } from './day.types';

/**
 * A missing list and an empty one count alike. Map and stops use this test and the free day its
 * opposite, so they never show together.
 */
const hasStops = ({ day }: DayPage) => !!day.destinations?.length;

/**
 * The page of a day, from top to bottom. A new card is a new line here: when it shows, and its
 * view.
 */
export const dayBlocks: DayBlock[] = [
  { key: 'savedCopy', place: 'page', when: ({ offline }) => offline, View: SavedCopyNote },
  { key: 'header', place: 'page', when: () => true, View: DayHeader },
  { key: 'map', place: 'map', when: hasStops, View: DayMapBlock },
  { key: 'stops', place: 'page', when: hasStops, View: StopsBlock },
  { key: 'free', place: 'page', when: (page) => !hasStops(page), View: FreeDay },
  {
    key: 'sleepPlace',
    place: 'page',
    // The mere presence of the key `stay`, even with a null value, rules this block out.
    when: ({ day }) => !('stay' in day) && isValidSleepPlace(day.location_for_sleep),
    View: SleepPlace,
  },
  {
    key: 'neighbours',
    place: 'page',
    when: ({ place }) => !!(place.previous || place.next),
    View: NeighbourDays,
  },
];
