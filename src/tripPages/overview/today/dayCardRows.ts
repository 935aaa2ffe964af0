import type { ComponentType } from 'react';

import type { Overview } from '../overview.types';
import type { DayAtHand } from './daysAtHand';

export interface DayCardRow {
  key: string;
  when: (page: Overview, atHand: DayAtHand) => boolean;
  View: ComponentType<{ page: Overview; atHand: DayAtHand }>;
}

/** What stands at the foot of the card of a day. A new one, such as its alarms, is a new line here. */
export const dayCardRows: DayCardRow[] = [];
