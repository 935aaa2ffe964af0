import type { ComponentType } from 'react';

import { lateView } from '@/core/ui/lateView';

import type { Overview } from '../overview.types';
import type { DayAtHand } from './daysAtHand';

interface DayCardRow {
  key: string;
  when: (page: Overview, atHand: DayAtHand) => boolean;
  View: ComponentType<{ page: Overview; atHand: DayAtHand }>;
}

/** What stands at the foot of the card of a day. A new one is a new line here, and brings its own line above. */
export const dayCardRows: DayCardRow[] = [
  {
    key: 'checkIn',
    when: ({ isOwner }, { when }) => isOwner && when === 'today',
    View: lateView(() => import('./CardCheckIn').then(({ CardCheckIn }) => CardCheckIn)),
  },
  {
    key: 'alarms',
    when: ({ isOwner }, { when }) => isOwner && when !== 'upcoming',
    View: lateView(() => import('./CardAlarms').then(({ CardAlarms }) => CardAlarms)),
  },
];
