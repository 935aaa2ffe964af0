import type { Href } from 'expo-router';

import type { IconName } from '@/core/ui/Icon';

import type { listTexts } from './listTexts';

type TextKey = keyof typeof listTexts.rows;

export interface NewTripEntry {
  icon: IconName;
  title: TextKey;
  subtitle: TextKey;
  opens: Href;
}

/** The ways to a new trip. */
export const newTripEntries: readonly NewTripEntry[] = [
  {
    icon: 'plane',
    title: 'my_trips.new_trip_plan_title',
    subtitle: 'my_trips.new_trip_plan_sub',
    opens: '/plan',
  },
];
