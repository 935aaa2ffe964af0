import { GuideNotice } from '@/plan/GuideNotice';

import type { Overview } from '../overview.types';

export const GuideBlock = ({ page }: { page: Overview }) => (
  <GuideNotice places={page.trip.places_without_guide ?? []} />
);
