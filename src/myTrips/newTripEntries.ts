import type { IconName } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';

import type { listTexts } from './listTexts';

type TextKey = keyof typeof listTexts.rows;

/** What the screen offers to the ways to a new trip. */
interface NewTripHost {
  openImport: () => void;
}

export interface NewTripEntry {
  key: string;
  icon: IconName;
  title: TextKey;
  subtitle: TextKey;
  /** Runs when the sheet that offers it is closed. */
  run: (host: NewTripHost) => void;
}

/** For who has trips already. A new feature joins with a row. */
export const newTripEntries: readonly NewTripEntry[] = [
  {
    key: 'plan',
    icon: 'plane',
    title: 'my_trips.new_trip_plan_title',
    subtitle: 'my_trips.new_trip_plan_sub',
    run: () => void pushOnce('/plan'),
  },
  {
    key: 'import',
    icon: 'link',
    title: 'my_trips.new_trip_import_title',
    subtitle: 'my_trips.new_trip_import_sub',
    run: ({ openImport }) => openImport(),
  },
  {
    key: 'departure',
    icon: 'users',
    title: 'agency_departure.start_option_title',
    subtitle: 'agency_departure.start_option_sub',
    run: () => void pushOnce('/departure/join'),
  },
];

export const firstTripEntries: readonly NewTripEntry[] = [
  ...newTripEntries,
  {
    key: 'explore',
    icon: 'compass',
    title: 'my_trips.new_trip_explore_title',
    subtitle: 'my_trips.new_trip_explore_sub',
    run: () => void pushOnce('/'),
  },
];
