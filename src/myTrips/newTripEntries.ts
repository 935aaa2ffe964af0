import type { IconName } from '@/core/ui/Icon';

import type { listTexts } from './listTexts';

type TextKey = keyof typeof listTexts.rows;

export interface NewTripEntry {
  way: 'plan' | 'import' | 'explore';
  icon: IconName;
  title: TextKey;
  subtitle: TextKey;
}

/** For who has trips already. */
export const newTripEntries: readonly NewTripEntry[] = [
  {
    way: 'plan',
    icon: 'plane',
    title: 'my_trips.new_trip_plan_title',
    subtitle: 'my_trips.new_trip_plan_sub',
  },
  {
    way: 'import',
    icon: 'link',
    title: 'my_trips.new_trip_import_title',
    subtitle: 'my_trips.new_trip_import_sub',
  },
];

export const firstTripEntries: readonly NewTripEntry[] = [
  ...newTripEntries,
  {
    way: 'explore',
    icon: 'compass',
    title: 'my_trips.new_trip_explore_title',
    subtitle: 'my_trips.new_trip_explore_sub',
  },
];
