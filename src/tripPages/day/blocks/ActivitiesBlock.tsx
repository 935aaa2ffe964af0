import { DayActivities } from '@/offers/activities/DayActivities';

import type { DayPage } from '../day.types';
import { noteUsage } from '../noteUsage';

export const ActivitiesBlock = ({ page }: { page: DayPage }) => (
  <DayActivities page={page} onBook={() => noteUsage(page, 'viator_click')} />
);
