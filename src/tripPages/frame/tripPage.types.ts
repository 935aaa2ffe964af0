import type { ComponentType } from 'react';

import type { useWaitingDraft } from '@/modify/waiting/useWaitingDraft';
import type { PostPlan } from '@/plan/postPlan/usePostPlan';
import type { CardPage } from '@/trips/cardPage.types';

/** What every block of this room knows and can do beside that. */
export interface TripPage extends CardPage {
  /** Nothing can be asked of the backend now, whether or not the trip is saved. */
  isCutOff: boolean;
  postPlan: PostPlan;
  waitingDraft: ReturnType<typeof useWaitingDraft>;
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
