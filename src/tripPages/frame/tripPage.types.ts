import type { ComponentType } from 'react';

import type { PostPlan } from '@/plan/postPlan/usePostPlan';
import type { DayItinerary, Trip, TripKind } from '@/records/trip';

/** What every block knows and can do, on the page of a trip and on that of a day: a card may stand on both. */
export interface TripPage {
  /** Null on the page of a day whose link told nothing of its trip. */
  trip: Trip | null;
  tripType: TripKind;
  /** The phone's date: at midnight, every block is drawn anew. */
  today: string;
  /** It is the signed-in traveller's own. */
  isOwner: boolean;
  /** Shown from the saved copy. */
  offline: boolean;
  postPlan: PostPlan;
  /** The map has a column of its own. */
  isWide: boolean;
  reload: () => Promise<void>;
  /** Changes fields of the trip, here and on every other page that shows it, without a reload. */
  patch: (fields: Partial<Trip>) => void;
  openDay: (day: DayItinerary, stopIndex?: number) => void;
  /** Keeps the page from scrolling while something in it is dragged. Who holds it lets go as well. */
  holdScroll: (held: boolean) => void;
}

export interface BlockProps<Page> {
  page: Page;
  /** How buttons look in the title row: they may lie over a picture. */
  buttonKind?: 'plain' | 'floating';
  /** The traveller has touched the page a moment ago. What floats over it may else step aside. */
  awake?: boolean;
}

type BlockView<Page> = ComponentType<BlockProps<Page>>;

/** A row in the table of a page. */
export type Block<Page> = {
  key: string;
  /**
   * "map" moves into a column of its own on wide screens, "actions" stands in the title row,
   * "floating" over the foot of the page.
   */
  place: 'page' | 'map' | 'actions' | 'floating';
  /** It reaches the edges of the screen. */
  bleeds?: boolean;
  when: (page: Page) => boolean;
} & (
  | { View: BlockView<Page> }
  /** Loads when it comes near the window, and asks for nothing before. `room` is kept free for it. */
  | { late: () => Promise<BlockView<Page>>; room: number }
);
