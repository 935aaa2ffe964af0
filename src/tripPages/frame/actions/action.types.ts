import type { ComponentType } from 'react';

import type { MenuItem } from '@/core/ui/Menu';
import type { IconName } from '@/core/ui/Icon';
import type { DayItinerary } from '@/records/trip';
import type { useOfflineMode } from '@/saving/useOfflineMode';
import type { useCloneTrip } from '@/sharing/useCloneTrip';
import type { DayPlace } from '@/trips/facts/dayPlace';

import type { TripPage } from '../tripPage.types';

/** What the actions of a trip know, on its page and on those of its days. */
export interface ActionPage extends TripPage {
  /** On the page of a day. */
  day?: DayItinerary;
  place?: DayPlace;
  copying: ReturnType<typeof useCloneTrip>;
  /** The trip's copy on the phone. Only menus have room to say how it stands. */
  saving?: ReturnType<typeof useOfflineMode>;
}

/** Where actions stand: as icons over the foot of the page, or by name behind a button. */
export type ActionHost = 'pill' | 'menu';

export interface ActionSheetProps<Page> {
  page: Page;
  visible: boolean;
  onClose: () => void;
  /** Shows it again after it has led elsewhere. */
  onReopen: () => void;
}

export type Action<Page> = Pick<MenuItem, 'key' | 'color'> & {
  icon: IconName | ((page: Page) => IconName);
  when: (page: Page, host: ActionHost) => boolean;
  label: (page: Page) => string;
  disabled?: (page: Page) => boolean;
  /** How many have done it. */
  count?: (page: Page) => number;
  /** The traveller has done it, and can take it back. */
  isDone?: (page: Page) => boolean;
  /** What one comes for: the pill says it in words. */
  isMain?: (page: Page) => boolean;
  /** The name under which tutorials point at it. */
  tutorialTarget?: string;
} & (
    | { press: (page: Page) => void }
    /** Opens with a press, and is drawn only from then on. */
    | { Sheet: ComponentType<ActionSheetProps<Page>> }
  );
