/*
 * Hands the overview's trip on to the writing card and adds nothing.
 */
import { TripWritingCard } from '@/trips/plan/nuvi/TripWritingCard';

import type { Overview } from '../overview.types';

export const WritingBlock = ({ overview }: { overview: Overview }) => (
  <TripWritingCard trip={overview.trip} />
);
