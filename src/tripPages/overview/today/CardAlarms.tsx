import { DayAlarmsStrip } from '@/companion/alarms/DayAlarmsStrip';

import type { Overview } from '../overview.types';
import type { DayAtHand } from './daysAtHand';

export const CardAlarms = ({ page, atHand }: { page: Overview; atHand: DayAtHand }) => (
  <DayAlarmsStrip tripId={page.trip.id} date={atHand.day.date} isToday={atHand.when === 'today'} />
);
